#include "engine/text/Label.h"
#include "engine/text/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "modes/events/ProgressPoints.h"
#include "modes/whereis/AreaProgress.h"
#include "modes/whereis/ItemComplete.h"
#include "support/GameViews.h"
#include "widgets/LevelProgressItem.h"

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;

class StepRowsTest : public test::ViewsTest {
protected:
    /// The widget as its screen has it, without the screen.
    template <class T> Ref<T> Make(const std::string& name)
    {
        const Ref<Object> layer(&views->LayerRoot(EViewLayer::LevelLayer)->GetObject());
        const Ref<Object> screen = engine::Instantiate(engine::Assets::LoadNow<engine::Template>(name), layer);
        const Ref<T> widget = screen->FindComponent<T>(true);
        widget->GetObject().SetParent(layer);
        engine::DestroyNow(screen);
        return widget;
    }
    /// A letter for each step: (d)one, (n)ow with its number, (a)head; and "-" for a line to the next.
    static std::string Read(const Ref<engine::Component>& row)
    {
        const auto is = [](const Ref<Object>& step, const char* sprite) {
            return step->Find("Circle")->GetComponent<engine::Image>()->GetSprite()
                == engine::Assets::LoadNow<engine::Sprite>(sprite);
        };
        std::string text;
        for (const Ref<Object>& step : row->GetObject().Children()) {
            const auto number = step->FindComponent<engine::Label>();
            text += is(step, "ui/badge-done") ? "d" : is(step, "ui/badge-now") ? "n" : "a";
            text += (number ? number->Text() : "") + (step->Find("Line")->IsActive() ? "-" : "");
        }
        return text;
    }
};

TEST_F(StepRowsTest, TheLevelsOfADay)
{
    const Ref<ProgressPoints> points = Make<ProgressPoints>("Views/Level_EventsVIew");
    points->Init(4, 1);
    EXPECT_EQ(Read(points), "n1-a-a-a");
    points->SetProgress(3);
    EXPECT_EQ(Read(points), "d-d-n3-a");
    points->SetProgress(5);
    EXPECT_EQ(Read(points), "d-d-d-d");
}

TEST_F(StepRowsTest, TheQuartersOfAPicture)
{
    const Ref<AreaProgress> areas = Make<AreaProgress>("Views/WhereIsView");
    areas->Show(4);
    EXPECT_EQ(Read(areas), "n-a-a-a");
    areas->SetPass(0);
    EXPECT_EQ(Read(areas), "d-n-a-a");
    areas->SetPass(3);
    EXPECT_EQ(Read(areas), "d-n-a-d");
    areas->Show(2); // the next level
    EXPECT_EQ(Read(areas), "n-a");
}

TEST_F(StepRowsTest, TheBarAnswersEveryFind)
{
    const auto bar = Make<LevelProgressItem_Horizontal>("Views/LevelView");
    const auto fill = engine::RectTransform::Of(bar->GetObject().Find("Bar/BarFill"));
    float width = -1;
    for (const int found : { 0, 1, 2, 99, 100 }) {
        bar->UpdateFillAmount(static_cast<float>(found) / 100);
        Step(30);
        EXPECT_GT(fill->Size().x, width) << found;
        width = fill->Size().x;
    }
    EXPECT_EQ(width, engine::RectTransform::Of(bar->GetObject().Find("Bar/BarRoom"))->Size().x);
    engine::Texts::SetLanguage("ar");
    EXPECT_EQ(fill->Pivot().x, 1) << "it grows from where reading begins";
}

TEST_F(StepRowsTest, WhatIsCompleteArrivesOnceAlsoWhenTheNextOneIsQuicker)
{
    const Ref<ItemComplete> marker = Make<ItemComplete>("Views/WhereIsView");
    std::string arrived;
    marker->ShowCompleteAnmi({}, {}, { 1, 1 }, [&] { arrived += "first "; });
    Step(5);
    EXPECT_EQ(arrived, "");
    marker->ShowCompleteAnmi({}, {}, { 2, 2 }, [&] { arrived += "second "; });
    EXPECT_EQ(arrived, "first ");
    Step(60);
    EXPECT_EQ(arrived, "first second ");
}

} // namespace
} // namespace vistoro
