/*
 * Drives a page of widgets and the sheet view it can open. OnStart prepares the view manager and
 * then calls the same methods as the buttons, so the page is already moving when it appears. What
 * must last between taps is kept in isSweeping and shownText. SheetView leaves its motion to the
 * HalfPageAnimation it holds.
 */
#include "showcase/WidgetsPage.h"

#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "widgets/HalfPageAnimation.h"
#include "widgets/HorizontalBgTextLayout.h"
#include "widgets/MulSliderWidget.h"
#include "widgets/PropsItemWidget.h"
#include "widgets/SpineSequence.h"

namespace showcase {

using namespace engine;
using namespace vistoro;

namespace {

constexpr int Reward = 25;
constexpr PropsType RewardKinds[] = { PropsType::Coin, PropsType::Magnifier, PropsType::Compass };

} // namespace

void WidgetsPage::Describe(Type<WidgetsPage>& type)
{
    type.Base<Component>();
    type.Field("multiplier", &WidgetsPage::multiplier);
    type.Field("product", &WidgetsPage::product);
    type.Field("rewards", &WidgetsPage::rewards);
    type.Field("row", &WidgetsPage::row);
    type.Field("rowTexts", &WidgetsPage::rowTexts);
    type.Field("owl", &WidgetsPage::owl);
    type.Operation("Sweep", &WidgetsPage::Sweep);
    type.Operation("Collect", &WidgetsPage::Collect);
    type.Operation("Lengthen", &WidgetsPage::Lengthen);
    type.Operation("Greet", &WidgetsPage::Greet);
    type.Operation("OpenSheet", &WidgetsPage::OpenSheet);
}

void WidgetsPage::OnStart()
{
    // OpenSheet relies on this manager, so it is set up before a button can ask for a view.
    ViewMgr::Instance()->InitViewMgr(false);
    Sweep();
    Lengthen();
    Greet();
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        ShowReward(i);
    }
}

void WidgetsPage::ShowReward(std::size_t index)
{
    // The kinds repeat after three while the number grows by two: 3 coins, 5 magnifiers, 7
    // compasses, then 9 coins.
    rewards[index]->InitPropsItem(RewardKinds[index % std::size(RewardKinds)], static_cast<int>(index) * 2 + 3, true);
}

void WidgetsPage::Sweep()
{
    // The flag starts as false, so the call from OnStart sets the multiplier running and the next
    // one stops it.
    isSweeping = !isSweeping;
    isSweeping ? multiplier->InitWidget({ this, &WidgetsPage::ShowProduct }) : multiplier->StopPoint();
}

void WidgetsPage::ShowProduct(int by)
{
    // A multiplier of 3 reads "25 x 3 = 75".
    product->SetText(engine::Format("{} x {} = {}", Reward, by, Reward * by));
}

void WidgetsPage::Collect()
{
    const Vector3 goal = owl->GetTransform().ToWorld({ 0, 180 });
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        // The bend has the goal's x but lies one unit below the reward's own height, so it differs
        // for rewards at different heights.
        const Vector3 bend { goal.x, rewards[i]->GetTransform().Position().y - 1 };
        // The callback sets the reward up again with the same kind and number, ready for another
        // flight.
        rewards[i]->CurveFlyCollectProps(goal, bend, 5, 0.8f, { this, [this, i] { ShowReward(i); } });
    }
}

void WidgetsPage::Lengthen()
{
    // Three texts come as 0, 1, 2, 0. There must be at least one, as a remainder by zero is
    // undefined.
    row->GetObject().FindComponent<Label>()->SetText(rowTexts.at(shownText++ % rowTexts.size()));
    row->ChangePosition();
}

void WidgetsPage::Greet()
{
    owl->Init({});
    owl->PlaySequence();
}

void WidgetsPage::OpenSheet()
{
    ViewMgr::Instance()->ShowView<SheetView>();
}

void SheetView::Describe(Type<SheetView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Showcase/SheetView"));
    type.Field("sheet", &SheetView::sheet);
    type.Operation("Back", &SheetView::Back);
}

void SheetView::OnInitView()
{
    // The sheet gets its view here, ahead of the animations that OnShow and Back start.
    sheet->Init(this);
}

void SheetView::OnShow(const ViewDatas&)
{
    sheet->ShowAnimation();
}

void SheetView::Back()
{
    // Back itself only starts the closing animation.
    sheet->CloseAnimation();
}

} // namespace showcase
