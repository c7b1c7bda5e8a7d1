#include "modes/DownLoadingAssetsTipView.h"

#include "content/NetworkTools.h"
#include "core/CoroutineTools.h"
#include "core/GameLog.h"
#include "core/NetworkUtil.h"
#include "core/NoWifiPopupView.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "modes/LevelEntrance.h"
#include "services/Analytics.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

namespace {

// Seconds.
constexpr float SpinnerStep = 0.125f;
constexpr double FirstPause = 1, LongestPause = 15; // before what has failed is tried again

} // namespace

void DownLoadingAssetsTipView::Describe(engine::Type<DownLoadingAssetsTipView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/DownLoadingAssetsTipView", true));
    type.Field("_btnOK", &DownLoadingAssetsTipView::_btnOK);
    type.Field("_loadImage", &DownLoadingAssetsTipView::_loadImage);
    type.Field("downLoadProgressText", &DownLoadingAssetsTipView::downLoadProgressText);
    type.Field("title", &DownLoadingAssetsTipView::title);
    type.Field("text", &DownLoadingAssetsTipView::text);
}

void DownLoadingAssetsTipView::WaitFor(const std::shared_ptr<LevelEntrance>& level, engine::Action arrived)
{
    const LevelPlace& place = level->Place();
    if (NetworkUtil::IsNetAvaliable()) {
        Analytics::DownloadingPopupImp(place);
        ViewMgr::Instance()->ShowView<DownLoadingAssetsTipView>({ .data = ViewDatas::Of(level, std::move(arrived)) });
    } else {
        GameLog::LogWarning("无网络连接");
        Analytics::NoWifiPopupImp(place);
        ViewMgr::Instance()->ShowView<NoWifiPopupView>();
    }
}

std::string DownLoadingAssetsTipView::GetProgressText(float progress)
{
    return engine::Format("{}%", std::nearbyint(progress * 1000) / 10);
}

void DownLoadingAssetsTipView::OnInitView()
{
    downLoadProgressText->SetEnabled(false);
    _btnOK->onClick.Add({ this, &DownLoadingAssetsTipView::CloseSelf });
}

void DownLoadingAssetsTipView::OnShow(const ViewDatas& datas)
{
    _loadImage->SetFillAmount(0);
    level = datas.Get<std::shared_ptr<LevelEntrance>>(0);
    arrived = datas.Get<engine::Action>(1);
    pause = FirstPause;
    nextTry = engine::Clock::UnscaledTime() + pause;
    TellWhatIsMissing();
    if (level) {
        level->Fetch();
        downLoadProgressText->SetText(GetProgressText(level->GetProgress()));
        downLoadProgressText->SetEnabled(true);
    }
    CoroutineTools::Instance()->AddUpdateFunction({ this, &DownLoadingAssetsTipView::ThisUpdate });
}

void DownLoadingAssetsTipView::OnClose()
{
    level = nullptr;
    arrived = {};
    downLoadProgressText->SetEnabled(false);
    CoroutineTools::Instance()->RemoveUpdateFunction({ this, &DownLoadingAssetsTipView::ThisUpdate });
}

void DownLoadingAssetsTipView::ThisUpdate()
{
    TurnSpinner();
    TellWhatIsMissing();
    if (level) {
        TryAgain();
        downLoadProgressText->SetText(GetProgressText(level->GetProgress()));
        if (level->GetProgress() >= 1 && level->IsAvailable()) {
            engine::App::Guard(arrived); // whatever comes of it, the popup goes
            CloseSelf();
        }
    }
}

void DownLoadingAssetsTipView::TryAgain()
{
    const double now = engine::Clock::UnscaledTime();
    if (now >= nextTry) {
        pause = std::min(pause * 2, LongestPause);
        nextTry = now + pause;
        level->Fetch(); // files on their way stay there
    }
}

void DownLoadingAssetsTipView::TellWhatIsMissing()
{
    const std::string about = !NetworkUtil::IsNetAvaliable() ? "no_wifi"
        : NetworkTools::IsDiskFull()                         ? "no_room"
                                                             : "download";
    if (title->Key() != about + ".title") {
        title->SetKey(about + ".title");
        text->SetKey(about + ".text");
    }
}

void DownLoadingAssetsTipView::TurnSpinner()
{
    _curtime += engine::Clock::Step();
    if (_curtime > SpinnerStep) {
        _curtime = 0;
        const float fill = _loadImage->FillAmount();
        _loadImage->SetFillAmount(fill >= 1 ? 0 : fill + 0.1f);
    }
}

} // namespace vistoro
