#include "home/settings/SettingView.h"

#include "core/MusicManager.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/console/OptionsConsole.h"
#include "engine/device/Browser.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "home/RestoreProgressManager.h"
#include "home/maps/ScrollerTopBottomButton.h"
#include "home/settings/FacebookCommunity.h"
#include "home/settings/LikeVistoroPopupView.h"
#include "props/AreaTipManager.h"
#include "rating/MailTemplate.h"
#include "sdk/TalvoAppVersion.h"
#include "sdk/TalvoSettings.h"
#include "sdk/TalvoWebview.h"
#include "sdk/ZPVConfig.h"
#include "services/Analytics.h"
#include "widgets/SoundSwitches.h"

#include <algorithm>

namespace vistoro {

using Talvo::TalvoSettings;

namespace {

constexpr float SwipeThreshold = 100; // pixels
constexpr double SwipeSpeedThreshold = 1000; // pixels per second
constexpr float AtTheTop = 0.95f; // of the scroll view's position

} // namespace

void SettingView::Describe(engine::Type<SettingView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/SettingView"));
    type.Field("_scroll", &SettingView::_scroll);
    type.Field("drags", &SettingView::drags);
    type.Field("switches", &SettingView::switches);
    type.Field("areaTips", &SettingView::areaTips);
    type.Field("btnClose", &SettingView::btnClose);
    type.Field("btnContactUs", &SettingView::btnContactUs);
    type.Field("btnTranslator", &SettingView::btnTranslator);
    type.Field("btnRestore", &SettingView::btnRestore);
    type.Field("btnFacebook", &SettingView::btnFacebook);
    type.Field("btnSubscriptions", &SettingView::btnSubscriptions);
    type.Field("btnPrivacy", &SettingView::btnPrivacy);
    type.Field("btnTerms", &SettingView::btnTerms);
    type.Field("sRdebugButton", &SettingView::sRdebugButton);
    type.Field("likedPicture", &SettingView::likedPicture);
    type.Field("awardGroup", &SettingView::awardGroup);
    type.Field("_facebookCommunityAward", &SettingView::_facebookCommunityAward);
    type.Field("_infoText", &SettingView::_infoText);
}

void SettingView::OnInitView()
{
    areaTips->SetOn(AreaTipManager::GetAreaTipEnable());
    areaTips->onChanged.Add(&SettingView::OnAreaTips);
    btnClose->onClick.Add({ this, &SettingView::CloseSelf });
    btnContactUs->onClick.Add(&MailTemplate::SendSettingContactUsMail);
    btnTranslator->onClick.Add([] { engine::Browser::Open(TalvoSettings::Instance().TranslatorUrl); });
    btnRestore->onClick.Add(&RestoreProgressManager::OnRestoreProgressBtnClick);
    btnFacebook->onClick.Add({ this, &SettingView::OnFacebook });
    btnSubscriptions->onClick.Add([] {
        Analytics::SettingSubscription();
        engine::Browser::Open(TalvoSettings::Instance().SubscriptionsUrl);
    });
    btnPrivacy->onClick.Add([] { Talvo::TalvoWebview::OpenPage(TalvoSettings::Instance().PriacyUrl); });
    btnTerms->onClick.Add([] { Talvo::TalvoWebview::OpenPage(TalvoSettings::Instance().TermsUrl); });
    sRdebugButton->onClick.Add({ this, &SettingView::SRDebugInit });
    drags->OnBeginDragAction = { this, &SettingView::OnBeginDrag };
    drags->OnEndDragAction = { this, &SettingView::OnEndDrag };
}

void SettingView::OnShow(const ViewDatas& datas)
{
    DebugCount = 0;
    const auto source = datas.Get<Analytics::ESettingSource>(0);
    switches->Init(source);
    if (source == Analytics::ESettingSource::game_pause) {
        Analytics::SetCurrentScreen("level_pause", "LevelPauseView");
    } else {
        Analytics::SetCurrentScreen("setting", "SettingView");
    }
    const std::string user = Talvo::ZPVConfig::ZPV_UID();
    const auto version = Talvo::TalvoAppVersion::Load();
    _infoText->SetText((user.empty() ? "" : engine::Format("ID:{}   ", user))
        + engine::Format("Version:{}", version.raw.empty() ? version.version : version.raw));
    RefreshButton();
}

void SettingView::RefreshButton()
{
    const bool hasVisited = GameGlobalData::LocalData().likeVistoro;
    btnFacebook->GetObject().FindComponent<engine::LocalizedLabel>()->SetKey(hasVisited ? "like_us2" : "like_us1");
    likedPicture->SetActive(hasVisited);
    const int gift = GameConfig::GetConfig<FacebookCommunity>()->coin_gift;
    awardGroup->SetActive(!hasVisited && gift > 0);
    _facebookCommunityAward->SetText(engine::Format("+{}", gift));
}

void SettingView::OnAreaTips(bool isOn)
{
    Analytics::AreaTipsSettingAnalyticsEvent(isOn);
    AreaTipManager::SetSettingAreaTipEnable(isOn);
    MusicManager::Instance()->PlayEffectMusic(ESoundType::ButtonClick);
}

void SettingView::SRDebugInit()
{
    const Talvo::ConsoleSetting& console = TalvoSettings::Instance().ConsoleSetting;
    if (++DebugCount >= console.DebugMaxCount) {
        engine::OptionsConsole::Initialise(console.EntryCode);
        engine::OptionsConsole::Show([] { SROptions::SetIsOpenCheat(true); });
    }
}

void SettingView::OnFacebook()
{
    if (GameGlobalData::LocalData().likeVistoro) {
        engine::Browser::Open(TalvoSettings::Instance().CommunityUrl);
    } else {
        ViewMgr::Instance()->ShowView<LikeVistoroPopupView>();
    }
}

void SettingView::OnBeginDrag(const engine::PointerEvent&)
{
    swipeStart = engine::Clock::UnscaledTime();
    isSwipeFromTop = _scroll->VerticalPosition() >= AtTheTop;
}

void SettingView::OnEndDrag(const engine::PointerEvent& event)
{
    const float way = event.pressPosition.y - event.position.y; // downwards
    const double seconds = std::max(engine::Clock::UnscaledTime() - swipeStart, 0.001);
    if (isSwipeFromTop && way > SwipeThreshold && way / seconds > SwipeSpeedThreshold) {
        CloseSelf();
    }
}

} // namespace vistoro
