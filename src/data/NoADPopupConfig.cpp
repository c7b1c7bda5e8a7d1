#include "data/NoADPopupConfig.h"

#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/InterstitialConfig.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char *SeeInterNumKey = "SeeInterNum", *HasSeePopupKey = "HasSeePopup";

}

void NoADPopupConfig::Describe(engine::Type<NoADPopupConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("enable", &NoADPopupConfig::enable);
    type.Field("inter_num", &NoADPopupConfig::inter_num);
}

void NoADPopupConfig::OnFetchConfigSuccess()
{
    if (GameGlobalData::LocalData().IsNewDay()) {
        SetHasSeePopup(false);
        SetSeeInterNum(0);
    }
}

void NoADPopupConfig::AddInterNum() const
{
    if (enable) {
        SetSeeInterNum(SeeInterNum() + 1);
    }
}

bool NoADPopupConfig::CheckCanShowPopup()
{
    const auto config = GameConfig::GetConfig<NoADPopupConfig>();
    return !InterstitialConfig::IsRemoveInter() && config->enable && SeeInterNum() >= config->inter_num;
}

int NoADPopupConfig::SeeInterNum()
{
    return Preferences::GetInt(SeeInterNumKey);
}
void NoADPopupConfig::SetSeeInterNum(int count)
{
    Preferences::SetInt(SeeInterNumKey, count);
}
bool NoADPopupConfig::HasSeePopup()
{
    return Preferences::GetInt(HasSeePopupKey) == 1;
}
void NoADPopupConfig::SetHasSeePopup(bool value)
{
    Preferences::SetInt(HasSeePopupKey, value ? 1 : 0);
}

} // namespace vistoro
