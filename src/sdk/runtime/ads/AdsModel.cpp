#include "sdk/runtime/ads/AdsModel.h"

#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Preferences.h"

namespace Talvo {

namespace {

constexpr const char* Key = "AdsModel";

}

void AdsModel::Describe(engine::Type<AdsModel>& type)
{
    type.Field("radsRewardCount", &AdsModel::radsRewardCount);
    type.Field("tchAd001Value", &AdsModel::tchAd001Value);
    type.Field("tchAd02Value", &AdsModel::tchAd02Value);
    type.Field("buyNoAds", &AdsModel::buyNoAds);
}

AdsModel AdsModel::Create()
{
    try {
        if (const std::string text = engine::Preferences::GetText(Key); !text.empty()) {
            return engine::FromJson<AdsModel>(text, engine::JsonFlavour::Compact);
        }
    } catch (const engine::Failure& failure) {
        engine::Log::Warning(std::string("What the ads have kept is damaged: ") + failure.what());
    }
    return {};
}

void AdsModel::Save() const
{
    engine::Preferences::SetText(Key, engine::ToJson(*this, engine::JsonFlavour::Compact));
}

} // namespace Talvo
