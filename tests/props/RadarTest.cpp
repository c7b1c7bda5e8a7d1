#include "props/Radar.h"

#include "data/NewRadarConfig.h"
#include "engine/render/Camera.h"
#include "level/LevelViewBase.h"
#include "props/RadarBoxTimeButtonWidget.h"
#include "props/RadarConfig.h"
#include "support/FirstMapApp.h"
#include "support/ToldEvents.h"
#include "widgets/MoveEffect.h"

using namespace vistoro;
using engine::Ref;

namespace {

class RadarTest : public vistoro::test::FirstMapApp {
protected:
    void Play(NewRadarConfig::ERadarOpen kind = NewRadarConfig::ERadarOpen::radar)
    {
        servesAds = true;
        Begin();
        GameConfig::GetConfig<NewRadarConfig>()->radar_open_type = kind;
        RadarConfig::RadarConfigSon& config = GameConfig::GetConfig<RadarConfig>()->free;
        config.interval_time = 4;
        config.add_time = 6;
        config.duration_time = 2;
        config.radar_time = 3;
        config.guide_times = 0;
        EnterMap();
    }
    template <class T> static Ref<T> Widget()
    {
        return LevelManager::Instance()->ActiveLevelViewBase()->LevelViewBase()->GetObject().FindComponent<T>();
    }
    template <class T> bool Comes(double seconds)
    {
        return app->StepUntil([] { return static_cast<bool>(Widget<T>()); }, seconds);
    }
    template <class T> bool Goes(double seconds)
    {
        return app->StepUntil([] { return !Widget<T>(); }, seconds);
    }
    void TakeOffer()
    {
        ASSERT_TRUE(Comes<RadarBoxTimeButtonWidget>(6));
        Widget<RadarBoxTimeButtonWidget>()->GetObject().GetComponent<engine::Button>()->Press();
    }
};

} // namespace

TEST_F(RadarTest, OffersBelongToTheClassicRadar)
{
    Play(NewRadarConfig::ERadarOpen::new_radar);
    EXPECT_FALSE(Comes<RadarBoxTimeButtonWidget>(8));
}

TEST_F(RadarTest, WhoRefusesTwiceIsAskedLessOften)
{
    Play();
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Comes<RadarBoxTimeButtonWidget>(6));
        ASSERT_TRUE(Goes<RadarBoxTimeButtonWidget>(3));
    }
    EXPECT_FALSE(Comes<RadarBoxTimeButtonWidget>(8));
    EXPECT_TRUE(Comes<RadarBoxTimeButtonWidget>(3));
}

TEST_F(RadarTest, AFindPutsTheOfferOff)
{
    Play();
    for (int i = 0; i < 5; ++i) {
        FindAny(); // takes 1.5 seconds
    }
    EXPECT_FALSE(Widget<RadarBoxTimeButtonWidget>());
    EXPECT_TRUE(Comes<RadarBoxTimeButtonWidget>(6));
}

TEST_F(RadarTest, AFilmBringsTheRadarForAWhile)
{
    Play();
    TakeOffer();
    ASSERT_TRUE(LeaveFilm());
    ASSERT_TRUE(Widget<RadarBoxTimeButtonWidget>()) << "the offer still stands";
    EXPECT_FALSE(Widget<Radar>());
    Widget<RadarBoxTimeButtonWidget>()->GetObject().GetComponent<engine::Button>()->Press();
    ASSERT_TRUE(SeeFilm());
    ASSERT_TRUE(Comes<Radar>(1));
    EXPECT_FALSE(Widget<RadarBoxTimeButtonWidget>());

    const Ref<engine::Object> dial(&Widget<Radar>()->GetObject());
    const Ref<engine::Camera> camera = engine::Camera::Main();
    const auto lookAt = [&](engine::Vector2 place) {
        camera->SetSize(2);
        camera->GetTransform().SetPosition({ place.x, place.y, -10 });
        Step(15);
        return dial->Find("Dial/Found")->IsActiveInTree();
    };
    EXPECT_TRUE(lookAt(Level().ItemsInReach().front()->GetTransform().Position().XY()));
    EXPECT_FALSE(lookAt({ -100, -100 }));

    const Ref<MoveEffect> columns = dial->FindComponentAbove<MoveEffect>();
    columns->OverallMove(false);
    Step(45);
    EXPECT_EQ(columns->GetTransformShowType(engine::RectTransform::Of(dial)), MoveEffect::ShowType::show);
    EXPECT_TRUE(Goes<Radar>(4));
}

TEST_F(RadarTest, ItsFindsAreToldEvenWhenTheLevelIsLeft)
{
    Play();
    TakeOffer();
    ASSERT_TRUE(SeeFilm());
    ASSERT_TRUE(Comes<Radar>(1));
    FindAny();
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    Step();
    const std::string told = vistoro::test::ToldEvents();
    EXPECT_NE(
        told.find("radar_result  num 1  guide_times \"false\"  item_category \"main\"  level 1\n"), std::string::npos);
}

TEST_F(RadarTest, AFilmThatOutlivesItsLevelBringsNothing)
{
    Play();
    TakeOffer();
    LevelManager::Instance()->UnLoadCurrentLevelAndUi();
    ASSERT_TRUE(app->StepUntil([] { return LevelManager::LoadType() == LevelManager::ELoadType::NoLoad; }, 10));
    SeeFilm();
    Step(10);
}
