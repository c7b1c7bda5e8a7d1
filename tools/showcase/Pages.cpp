/*
 * Turns the choice of a tab into a position of the sheet and one active page. The toggles'
 * onChanged leads to Show, and ShowSettings goes the same way by switching the second tab on
 * before it scrolls.
 */
#include "showcase/Pages.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace showcase {

using namespace engine;

void Pages::Describe(Type<Pages>& type)
{
    type.Base<Component>();
    type.Field("tabs", &Pages::tabs);
    type.Field("pages", &Pages::pages);
    type.Field("sheet", &Pages::sheet);
    type.Field("settings", &Pages::settings);
    type.Field("sunkBy", &Pages::sunkBy);
    type.Operation("ShowSettings", &Pages::ShowSettings);
}

void Pages::OnStart()
{
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        tabs[i]->onChanged.Add({ this, [this, i](bool isOn) {
                                    if (isOn) {
                                        Show(i);
                                    }
                                } });
    }
}

void Pages::ShowSettings()
{
    tabs.at(1)->SetOn(true);
    // An earlier scroll still running would pull against the new one.
    KillTweens(settings);
    Animate(settings, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition, 0, 0.5f);
}

void Pages::Show(std::size_t index)
{
    constexpr float Seconds = 0.35f;
    KillTweens(sheet);
    MoveAnchoredY(sheet, index == 0 ? -sunkBy : 0, Seconds).SetEase(index == 0 ? Ease::InCubic : Ease::OutBack);
    // Tab 2 shows pages[1]. For tab 0 the loop is skipped, so the last page stays on the sheet
    // while it sinks.
    for (std::size_t i = 0; index > 0 && i < pages.size(); ++i) {
        pages[i]->SetActive(i == index - 1);
    }
}

} // namespace showcase
