#include "sdk/TalvoSDKModel.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Format.h"

#include <algorithm>

namespace Talvo {

using engine::Preferences;

namespace {

constexpr const char* SaveKey = "com.talvo.sdk.model.save";

}

void PurchasedProduct::Describe(engine::Type<PurchasedProduct>& type)
{
    type.Field("productName", &PurchasedProduct::productName);
    type.Field("productId", &PurchasedProduct::productId);
    type.Field("receipt", &PurchasedProduct::receipt);
    type.Field("appleProductIsRestored", &PurchasedProduct::appleProductIsRestored);
}

void TalvoSDKModel::Describe(engine::Type<TalvoSDKModel>& type)
{
    type.Field("uid", &TalvoSDKModel::uid);
    type.Field("b_level", &TalvoSDKModel::b_level);
    type.Field("b_play", &TalvoSDKModel::b_play);
    type.Field("no_ads", &TalvoSDKModel::no_ads);
    type.Field("purchased", &TalvoSDKModel::purchased);
}

TalvoSDKModel& TalvoSDKModel::Instance()
{
    struct Loaded {
        Loaded() { model.LoadModel(); }
        TalvoSDKModel model;
    };
    return engine::PerRun<Loaded>().model;
}

void TalvoSDKModel::LoadModel()
{
    const std::string saved = Preferences::GetText(SaveKey);
    if (saved.empty()) {
        return;
    }
    try {
        *this = engine::FromJson<TalvoSDKModel>(saved, engine::JsonFlavour::Record);
    } catch (const engine::Failure& failure) {
        engine::Log::Error(std::string("[SDK] :: The saved model is damaged and begins anew: ") + failure.what());
    }
}

void TalvoSDKModel::Save() const
{
    Preferences::SetText(SaveKey, engine::ToJson(*this, engine::JsonFlavour::Record));
}

void TalvoSDKModel::SetUserId(const std::string& value)
{
    uid = value;
    Save();
}

void TalvoSDKModel::SetBLevel(int value)
{
    if (value < b_level) {
        engine::Log::Warning(
            engine::Format("[SDK] :: Set b_level [{0}] should not be less than original value [{1}]", value, b_level));
        return;
    }
    b_level = value;
    Save();
}

void TalvoSDKModel::SetBPlay(int value)
{
    b_play = value;
    Save();
}

void TalvoSDKModel::SetIsNoAds(bool value)
{
    no_ads = value;
    Save();
}

bool TalvoSDKModel::HasPurchasedProduct(const std::string& receipt) const
{
    return std::ranges::find(purchased, receipt, &PurchasedProduct::receipt) != purchased.end();
}

void TalvoSDKModel::AddReceipt(const std::string& receipt, const std::string& productName, const std::string& productId,
    bool appleProductIsRestored)
{
    if (!HasPurchasedProduct(receipt)) {
        purchased.push_back({ productName, productId, receipt, appleProductIsRestored });
        Save();
    }
}

void TalvoSDKModel::ClearData()
{
    Preferences::Delete(SaveKey);
}

} // namespace Talvo
