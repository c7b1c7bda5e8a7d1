#include "props/NewRadarTip.h"

#include "core/EngineExtensions.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/render/Look.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "props/NewRadarHelpView.h"
#include "props/NewRadarItemData.h"
#include "props/NewRadarManager.h"
#include "props/NewRadarProp.h"
#include "props/PropBar.h"
#include "props/RadarImageFlyEffect.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float UnlockSeconds = 0.75f, BarSeconds = 1, MarkSeconds = 0.5f;

} // namespace

void NewRadarTip::Describe(engine::Type<NewRadarTip>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/NewRadarTip"));
    type.Field("desText", &NewRadarTip::desText);
    type.Field("timeText", &NewRadarTip::timeText);
    type.Field("useText", &NewRadarTip::useText);
    type.Field("batteryCountText", &NewRadarTip::batteryCountText);
    type.Field("timeBar", &NewRadarTip::timeBar);
    type.Field("pointer", &NewRadarTip::pointer);
    type.Field("battery", &NewRadarTip::battery);
    type.Field("closeButton", &NewRadarTip::closeButton);
    type.Field("helpButton", &NewRadarTip::helpButton);
    type.Field("hand", &NewRadarTip::hand);
    type.Field("timeSlider", &NewRadarTip::timeSlider);
    type.Field("useButton", &NewRadarTip::useButton);
    type.Field("radarImage", &NewRadarTip::radarImage);
    type.Field("sakEffect", &NewRadarTip::sakEffect);
    type.Field("levels", &NewRadarTip::levels);
    type.Field("levelMark", &NewRadarTip::levelMark);
    type.Field("levelItem", &NewRadarTip::levelItem);
    type.Operation("OnUseButtonClick", &NewRadarTip::OnUseButtonClick);
    type.Operation("OnHelpButtonClick", &NewRadarTip::OnHelpButtonClick);
}

void NewRadarTip::OnInitView()
{
    look = engine::Look::Create("GrayPicture");
    radarImage->SetLook(look);
    MakeLevels();
}

void NewRadarTip::OnShow(const ViewDatas& datas)
{
    mode = datas.Get<Mode>(0);
    closeButton->SetActive(mode != Mode::Guide);
    helpButton->SetActive(mode != Mode::Guide);
    battery->SetActive(mode != Mode::Guide);
    hand->SetActive(mode == Mode::Guide);
    RefreshView();
    ShowDescription();
    look->SetFloat("_Gray", NewRadarManager::Current()->IsActivate() ? 1.0f : 0.0f);

    const int level = NewRadarManager::Current()->NewRadarLevel();
    if (mode == Mode::LevelUp) {
        StartRoutine(RaiseLevel(level - 1));
    } else {
        levelMark->GetTransform().SetPosition(PlaceOfLevel(level));
    }

    const auto guides = NativeDataManager::GetNativeData<GuideData>();
    if (!guides->isShowRadarTip) {
        guides->isShowRadarTip = true;
        guides->Save(true);
        OnHelpButtonClick();
    }
}

void NewRadarTip::OnClose()
{
    const Ref<NewRadarManager> radar = NewRadarManager::Current();
    const bool isActive = radar && radar->IsActivate();
    if (isActive && (isLifted || mode == Mode::LevelUp)) {
        ViewMgr::Instance()->ShowView<RadarImageFlyEffect>(); // it takes the new level to the button
    }
    if (mode != Mode::LevelUp) {
        return;
    }
    const auto popups = NativeDataManager::GetNativeData<NewRadarItemData>();
    if (isActive) {
        popups->RestPopWindowCounter();
    } else {
        popups->AddPopWindowCounter();
        const Ref<PropBar> bar = PropBar::GetRadarProp();
        if (const Ref<Object> button = radar && bar ? bar->Button(PropType::NewRadarProp) : nullptr) {
            button->GetComponent<NewRadarProp>()->UpgradesEffect(); // no flight brings this level
        }
    }
}

void NewRadarTip::Back()
{
    if (mode != Mode::Guide) {
        CloseSelf();
    }
}

void NewRadarTip::OnUpdate()
{
    if (IsActived() && NewRadarManager::Current()) { // none: the level has gone while this fades out
        RefreshView();
    }
}

// What it shows.

void NewRadarTip::MakeLevels()
{
    const auto config = GameConfig::GetConfig<NewRadarConfig>();
    for (int level = 0; level <= config->GetMaxLevel(); ++level) {
        const Ref<Object> item = engine::Instantiate(levelItem, levels);
        const auto texts = item->FindComponents<engine::Label>();
        texts[0]->SetText(engine::Format("LV.{}", level + 1));
        const int seconds = config->GetCurrentLevelTime(level);
        texts[1]->SetText(seconds % 60 == 0 ? engine::Format("{}m", seconds / 60)
                                            : engine::Format("{}:{:02}", seconds / 60, seconds % 60));
        levelItems.push_back(item);
    }
    EngineExtensions::FitRow(levels);
    levelMark->GetTransform().SetLocalScale(levels->GetTransform().LocalScale());
    engine::Layout::Rebuild(levels);
}

/// Levels may have been fetched since that this page doesn't show: the last one stands for them.
engine::Vector3 NewRadarTip::PlaceOfLevel(int level) const
{
    const int last = static_cast<int>(levelItems.size()) - 1;
    return levelItems[static_cast<std::size_t>(std::clamp(level, 0, last))]->GetTransform().Position();
}

std::string NewRadarTip::TimeText(float seconds)
{
    const int whole = static_cast<int>(seconds);
    return engine::Format("{:02}:{:02}", whole / 60, whole % 60);
}

std::string NewRadarTip::FindsText(const std::string& key)
{
    const NewRadarManager& radar = *NewRadarManager::Current();
    const std::string finds =
        engine::Format("{}/{}", radar.FindItemCount(), radar.GetThisLevelToNextLevelNeedFindCount());
    return Replace(ILUtil::Translate(key), "#0/0#", Emphasis(finds));
}

void NewRadarTip::ShowDescription()
{
    const NewRadarManager& radar = *NewRadarManager::Current();
    std::string text;
    if (mode == Mode::LevelUp) {
        text = ILUtil::Translate("radar2.1_upload_passive");
    } else if (!radar.IsActivate()) {
        const bool isAhead = mode != Mode::Guide && !radar.IsRadarLevelMax();
        text = isAhead ? FindsText("radar2.1_activation_1") : ILUtil::Translate("radar2.1_activation_2");
    } else {
        text = radar.IsRadarLevelMax() ? ILUtil::Translate("radar_lvmax") : FindsText("radar2.1_upload_active");
    }
    desText->SetText(Replace(text, "#0#", Emphasis(radar.NewRadarLevel() + 1)));
}

void NewRadarTip::RefreshView()
{
    const NewRadarManager& radar = *NewRadarManager::Current();
    const bool isActive = radar.IsActivate();
    const auto maxTime = static_cast<float>(radar.MaxTime());
    const float time = radar.IsCanShowNewRadarItem() || radar.IsShowNewRadarItem() ? maxTime : radar.Time();
    timeBar->SetActive(isActive);
    timeText->SetText(TimeText(time) + " / " + TimeText(maxTime));
    timeSlider->SetValue(time / maxTime);
    pointer->SetActive(isActive);
    useText->SetText(ILUtil::Translate(isActive ? "radar_levelup1" : "guide_tips7"));
    useButton->SetInteractable(mode == Mode::Guide || (radar.HasTargets() && !(isActive && radar.IsRadarLevelMax())));
    batteryCountText->SetText(engine::Format("{}/1", PlayerDataMgr::Instance().BatteryCount()));
}

// What it does.

void NewRadarTip::OnHelpButtonClick()
{
    ViewMgr::Instance()->ShowView<NewRadarHelpView>();
}

void NewRadarTip::OnUseButtonClick()
{
    const Ref<NewRadarManager> radar = NewRadarManager::Current();
    const bool wasActive = radar->IsActivate();
    if (mode == Mode::Guide) {
        radar->Lift(EventKinds::ERadar2Activation::Free);
        if (wasActive) { // both gifts are used
            const auto guides = NativeDataManager::GetNativeData<GuideData>();
            guides->isRadarGuide = true;
            guides->Save(true);
        }
    } else if (!radar->UseBattery()) {
        return;
    }
    StartRoutine(ShowLift(wasActive));
}

engine::Task<> NewRadarTip::ShowLift(bool wasActive)
{
    ViewCanvasGroup()->SetInteractable(false);
    hand->SetActive(false);
    if (wasActive) {
        ShowDescription();
        co_await RaiseLevel(NewRadarManager::Current()->NewRadarLevel() - 1);
    } else {
        co_await Unlock();
        if (mode == Mode::Guide) { // the second tap is still to come
            ShowDescription();
            hand->SetActive(true);
            ViewCanvasGroup()->SetInteractable(true);
            co_return;
        }
    }
    isLifted = true;
    CloseSelf();
}

engine::Task<> NewRadarTip::Unlock()
{
    sakEffect->SetActive(true);
    const engine::Tween colouring = engine::ChangeLook(look, "_Gray", 1, UnlockSeconds);
    co_await colouring;
    sakEffect->SetActive(false);
}

engine::Task<> NewRadarTip::RaiseLevel(int from)
{
    levelMark->GetTransform().SetPosition(PlaceOfLevel(from));
    engine::MoveWorld(levelMark, PlaceOfLevel(from + 1), MarkSeconds);
    co_await engine::Seconds(BarSeconds);
}

} // namespace vistoro
