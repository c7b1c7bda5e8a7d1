#include "store/ads/ADLoadingView.h"

#include "core/ViewAttribute.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "widgets/RotateSelf.h"

namespace vistoro {

namespace {

constexpr float _checkDelta = 0.2f; // seconds
constexpr double UntilCancel = 5;

} // namespace

void ADLoadingView::Describe(engine::Type<ADLoadingView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ADLoadingView", true));
    type.Field("_btnCacnel", &ADLoadingView::_btnCacnel);
    type.Field("_loadImage", &ADLoadingView::_loadImage);
}

void ADLoadingView::SetData(std::string category, engine::Action reward, engine::Action cancel)
{
    _category = std::move(category);
    _rewardRewardAction = std::move(reward);
    _cancelAction = std::move(cancel);
    _isInit = true;
}

void ADLoadingView::OnInitView()
{
    _btnCacnel->onClick.Add({ this, &ADLoadingView::CloseSelf });
}

void ADLoadingView::OnShow(const ViewDatas&)
{
    _isInit = _hasShowAD = false;
    _loadImage->SetRotate(true);
    WaitAnew();
    if (!Talvo::ADServiceBase::Instance().IsRewardedADReady()) {
        Talvo::ADServiceBase::Instance().RequestRewardedAD(); // after a failure the next load may be a minute away
    }
}

void ADLoadingView::WaitAnew()
{
    waits.Stop();
    _btnCacnel->GetObject().SetActive(false);
    waits = StartRoutine(OfferCancel());
    _checkTime = _checkDelta - WhileTapping; // the film opens later: a tap on its way would hit it
}

engine::Task<> ADLoadingView::OfferCancel()
{
    co_await engine::Seconds(UntilCancel);
    _btnCacnel->GetObject().SetActive(true);
}

void ADLoadingView::OnClose()
{
    _loadImage->SetRotate(false);
    waits.Stop();
    std::exchange(_cancelAction, {})();
}

void ADLoadingView::OnUpdate()
{
    if (!IsActived() || !_isInit || _hasShowAD) {
        return;
    }
    _checkTime += engine::Clock::Step();
    if (_checkTime >= _checkDelta) {
        _checkTime = 0;
        if (!Talvo::ADServiceBase::Instance().IsRewardedADReady()) {
            return;
        }
        if (_btnCacnel->GetObject().IsActive()) {
            WaitAnew(); // nobody can call off a film that is about to open
        } else {
            ShowFilm();
        }
    }
}

void ADLoadingView::ShowFilm()
{
    _hasShowAD = true;
    WaitAnew();
    const auto failed = [this](const std::string&) {
        _hasShowAD = false;
        _btnCacnel->GetObject().SetActive(true);
    };
    Talvo::ADServiceBase::Instance().ShowRewardedAD(
        _category, _rewardRewardAction, { this, failed }, { this, &ADLoadingView::CloseSelf });
}

} // namespace vistoro
