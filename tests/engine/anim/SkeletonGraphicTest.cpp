#include "support/TestApp.h"

#include "engine/anim/SkeletonGraphic.h"
#include "engine/types/Type.h"

namespace engine {
namespace {

class SkeletonGraphicTest : public test::AppTest {
protected:
    SkeletonGraphicTest()
    {
        const auto turn = [](std::string bone, float degrees, float length) {
            PoseTrack track;
            track.of = std::move(bone);
            track.keys = { { 0, 0 }, { length, degrees } };
            track.eases = { Ease::Linear };
            return SkeletonAnimation { 0, { track } };
        };
        auto data = std::make_unique<SkeletonData>();
        data->bones = { { "arm", "", { 0, 10 } }, { "hand", "arm", { 100, 0 } } };
        data->slots = { { "hand", "hand", {} } };
        const Ref<Sprite> small = SpriteOf(10), large = SpriteOf(20);
        data->skins["default"]["hand"].sprite = small;
        data->skins["gloves"]["hand"].sprite = large;
        data->animations["lift"] = turn("arm", 90, 1);
        data->animations["wave"] = turn("hand", 45, 0.5f);
        data->AfterRead();
        skeleton = KeepAsset(std::move(data));

        const Ref<Object> object = Object::Create("figure", {}, std::make_unique<RectTransform>());
        object->SetActive(false);
        figure = object->AddComponent<SkeletonGraphic>();
        TypeOf<SkeletonGraphic>().VisitFields(&*figure, [&](const Field& field, void* part) {
            if (field.name == "skeleton") {
                field.Set(part, &skeleton);
            }
        });
        object->SetActive(true);
    }
    static Ref<Sprite> SpriteOf(int size)
    {
        return Sprite::Create(Texture::Create(Pixels { size, size, std::vector<std::uint8_t>(size * size * 4) }));
    }
    Action Note(std::string text)
    {
        return [this, text] { log += text; };
    }
    Vector2 Hand() const { return figure->FindBone("hand")->position; }

    Ref<SkeletonData> skeleton;
    Ref<SkeletonGraphic> figure;
    std::string log;
};

TEST_F(SkeletonGraphicTest, BonesFollowTheirParentsAndTracksAddUp)
{
    EXPECT_EQ(Hand(), Vector2(100, 10));
    EXPECT_FALSE(figure->FindBone("tail"));
    figure->Play(0, "lift", false);
    figure->Play(1, "wave", false);
    Step(1, 1);
    EXPECT_NEAR(Hand().x, 0, 1e-3);
    EXPECT_NEAR(Hand().y, 110, 1e-3);
    EXPECT_NEAR(figure->FindBone("hand")->rotation, 135, 1e-3);
    figure->ClearTracks();
    EXPECT_EQ(Hand(), Vector2(100, 10)); // at once
}

TEST_F(SkeletonGraphicTest, TellsTheEndOncePerLoopAndNeverForWhatWasReplaced)
{
    const auto looped = figure->Play(0, "lift", true);
    looped->ended.Add(Note("loop "));
    Step(1, 0.9);
    EXPECT_EQ(log, "");
    Step(1, 0.2);
    EXPECT_EQ(log, "loop ");
    figure->Play(0, "wave", false)->ended.Add(Note("wave "));
    Step(5, 1);
    EXPECT_EQ(log, "loop wave ");

    // The notice plays the next one, in the middle of a long step.
    log.clear();
    const auto first = figure->Play(0, "wave", true);
    first->ended.Add([&] {
        log += "first ";
        figure->Play(0, "lift", false)->ended.Add(Note("second "));
    });
    Step(1, 10);
    Step(1, 2);
    EXPECT_EQ(log, "first second ");

    figure->Play(0, "dance", false);
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(SkeletonGraphicTest, TakesSkinAndFlipsWhenInitialised)
{
    const auto width = [this] {
        Mesh mesh;
        figure->BuildMesh(mesh);
        return mesh.corners.size() == 4 ? std::abs(mesh.corners[2].x - mesh.corners[0].x) : 0;
    };
    EXPECT_EQ(width(), 10);
    figure->Play(0, "lift", true);
    Step(1, 0.5);
    figure->SetInitialSkin("gloves");
    figure->SetInitialFlip(true, false);
    figure->Initialize();
    EXPECT_EQ(width(), 20);
    EXPECT_EQ(Hand(), Vector2(-100, 10));
    Step(1, 0.5);
    EXPECT_EQ(Hand(), Vector2(-100, 10)); // nothing plays any more
}

} // namespace
} // namespace engine
