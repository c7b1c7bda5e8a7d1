#include "home/settings/LikeVistoroPopupView.h"

#include "core/ILUtil.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/device/Browser.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "home/settings/FacebookCommunity.h"
#include "home/settings/SettingView.h"
#include "level/QueueTaskManager.h"
#include "sdk/TalvoSettings.h"

namespace vistoro {

namespace {

constexpr double SecondsADay = 86400;

std::shared_ptr<LikeVistoroPopupView::LikeVistoroViewPopupData> Record()
{
    return NativeDataManager::GetNativeData<LikeVistoroPopupView::LikeVistoroViewPopupData>();
}

int CoinGift()
{
    return GameConfig::GetConfig<FacebookCommunity>()->coin_gift;
}

/// Listens once in each run for all the popups that come and go.
struct PauseWatch {
    PauseWatch()
    {
        engine::App::OnPause([](bool isPaused) {
            if (const auto popup = ViewMgr::Instance()->GetView<LikeVistoroPopupView>()) {
                popup->OnApplicationPause(isPaused);
            }
        });
    }
};

} // namespace

void LikeVistoroPopupView::LikeVistoroViewPopupData::Describe(engine::Type<LikeVistoroViewPopupData>& type)
{
    type.Field("def", &LikeVistoroViewPopupData::def);
    type.Field("popupTime", &LikeVistoroViewPopupData::popupTime);
    type.Field("popupCount", &LikeVistoroViewPopupData::popupCount);
}

void LikeVistoroPopupView::Describe(engine::Type<LikeVistoroPopupView>& type)
{
    type.Base<PopupWindowsBaseView>();
    type.Attribute(ViewAttribute("Views/PopupView/LikeVistoroPopupView"));
    type.Attribute(PopupWindowsAttribute(EViewShowOrder::Third, ShowTypePopup::None, &LikeVistoroPopupView::IsReady));
    type.Field("likeButton", &LikeVistoroPopupView::likeButton);
    type.Field("closeButton", &LikeVistoroPopupView::closeButton);
    type.Field("descriptionText", &LikeVistoroPopupView::descriptionText);
    type.Field("coinText", &LikeVistoroPopupView::coinText);
}

bool LikeVistoroPopupView::IsReady()
{
    const auto rules = GameConfig::GetConfig<FacebookCommunity>();
    const auto record = Record();
    return !GameGlobalData::LocalData().likeVistoro
        && PlayerDataMgr::Instance().playerData->GetMainLevel() >= rules->level_limite
        && engine::Calendar::Now().SecondsSince(record->popupTime) / SecondsADay >= rules->gap_days
        && record->popupCount < rules->max_times;
}

void LikeVistoroPopupView::OnPopupShow()
{
    PopupWindowsBaseView::OnPopupShow();
    const auto record = Record();
    record->popupTime = engine::Calendar::Now();
    ++record->popupCount;
    record->Save(false);
}

void LikeVistoroPopupView::OnInitView()
{
    likeButton->onClick.Add({ this, &LikeVistoroPopupView::OnLike });
    closeButton->onClick.Add({ this, &LikeVistoroPopupView::CloseSelf });
    engine::PerRun<PauseWatch>();
}

void LikeVistoroPopupView::OnShow(const ViewDatas&)
{
    isOnClickLikeButton = false;
    coinText->SetText(engine::Format("+{}", CoinGift()));
    coinText->GetObject().Parent()->SetActive(CoinGift() > 0);
    engine::LocalizedLabel::Write(descriptionText, [] {
        return CoinGift() > 0 ? engine::FormatLoaded(ILUtil::Translate("like_reward_text"), CoinGift())
                              : ILUtil::Translate("like.page");
    });
}

void LikeVistoroPopupView::OnLike()
{
    const std::string& page = Talvo::TalvoSettings::Instance().CommunityUrl;
    isOnClickLikeButton = engine::Browser::Open(page);
    if (!isOnClickLikeButton) { // no browser here: at least the player learns where it is
        TipUtil::ShowTip(page);
    }
}

void LikeVistoroPopupView::OnApplicationPause(bool isPaused)
{
    if (!isOnClickLikeButton) {
        return;
    }
    if (isPaused) {
        pauseTime = engine::Calendar::Now();
        return;
    }
    isOnClickLikeButton = false;
    const double away = engine::Calendar::Now().SecondsSince(pauseTime) * 1000;
    if (away >= GameConfig::GetConfig<FacebookCommunity>()->cut_time) {
        Grant();
    } else {
        TipUtil::ShowTip(ILUtil::Translate("like_reward_fail"));
    }
}

void LikeVistoroPopupView::Grant()
{
    GameGlobalData::LocalData().likeVistoro = true; // first: nobody gets it twice
    GameGlobalData::LocalData().SaveData();
    if (CoinGift() > 0) {
        PlayerDataMgr::Instance().AddCoin("like_fb", CoinGift());
        // The next popup would find itself behind the gift.
        const auto popupsWait = std::make_shared<QueueLock>(QueueTaskScenesType::MainEffect);
        ViewMgr::Instance()->ShowView<LikeVistoroAwardView>(
            { .opened = { this, [this](const engine::Ref<LikeVistoroAwardView>&) { CloseSelf(); } },
                .closed = [popupsWait] {} });
    } else {
        CloseSelf();
    }
    if (const auto settings = ViewMgr::Instance()->GetView<SettingView>()) {
        settings->RefreshButton();
    }
}

void LikeVistoroAwardView::Describe(engine::Type<LikeVistoroAwardView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LikeVistoroAwardView"));
    type.Field("claimButton", &LikeVistoroAwardView::claimButton);
    type.Field("coinText", &LikeVistoroAwardView::coinText);
}

void LikeVistoroAwardView::OnInitView()
{
    claimButton->onClick.Add({ this, &LikeVistoroAwardView::CloseSelf });
}

void LikeVistoroAwardView::OnShow(const ViewDatas&)
{
    coinText->SetText(engine::Format("x{}", CoinGift()));
}

} // namespace vistoro
