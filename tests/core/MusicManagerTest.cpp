#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/Toggle.h"
#include "home/settings/SettingView.h"
#include "support/GameApp.h"

using namespace vistoro;

namespace {

class MusicManagerTest : public vistoro::test::GameApp {
protected:
    MusicManagerTest()
    {
        Start();
        StepToHome();
    }
    /// Names of what plays, the music aside.
    static std::vector<std::string> Effects()
    {
        std::vector<std::string> names;
        for (const auto& source : MusicManager::Instance()->GetObject().FindComponents<engine::AudioSource>()) {
            if (source->IsPlaying() && source->Clip()->Name() != "bg") {
                names.push_back(source->Clip()->Name());
            }
        }
        return names;
    }
    static bool IsMusicOn() { return MusicManager::Instance()->GetComponent<engine::AudioSource>()->IsPlaying(); }
};

} // namespace

TEST_F(MusicManagerTest, FiveEffectsPlayAtOnceAndTheSixthCutsTheOldest)
{
    const auto music = MusicManager::Instance();
    for (const auto sound : { ESoundType::Hint, ESoundType::Success, ESoundType::ChestOpen, ESoundType::good,
             ESoundType::nice, ESoundType::amazing }) {
        music->PlayEffectMusic(sound, true);
    }
    EXPECT_EQ(Effects(), (std::vector<std::string> { "amazing", "success", "chest_open", "good", "nice" }));
    music->StopEffectMusic(ESoundType::good);
    EXPECT_EQ(Effects(), (std::vector<std::string> { "amazing", "success", "chest_open", "nice" }));
}

TEST_F(MusicManagerTest, WhatABagBringsTogetherSoundsOnce)
{
    const auto music = MusicManager::Instance();
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    player.AddMagnifier_NotAnalytics(1);
    music->PlayEffectMusic(ESoundType::good);
    player.AddCompass_NotAnalytics(1);
    EXPECT_EQ(Effects(), (std::vector<std::string> { "audio_get_prop", "good" }));
    music->StopEffectMusic(ESoundType::good);
    music->PlayEffectMusic(ESoundType::good);
    EXPECT_EQ(Effects(), (std::vector<std::string> { "audio_get_prop", "good" }));
    Step();
    player.AddMagnifier_NotAnalytics(1);
    EXPECT_EQ(Effects(), (std::vector<std::string> { "audio_get_prop", "good", "audio_get_prop" }));
}

TEST_F(MusicManagerTest, SwitchesClickOnceTheyHaveChanged)
{
    ViewMgr::Instance()->ShowView<SettingView>({ .isSync = true });
    const auto settings = ViewMgr::Instance()->GetView<SettingView>();
    for (const auto& toggle : settings->GetObject().FindComponents<engine::Toggle>()) {
        MusicManager::Instance()->StopEffectMusic(ESoundType::ButtonClick);
        toggle->SetOn(false);
        toggle->SetOn(true);
        EXPECT_EQ(Effects(), std::vector<std::string> { "btn_click" }) << toggle->GetObject().Name();
    }
}

TEST_F(MusicManagerTest, WhatIsMutedStaysMutedAfterARestart)
{
    auto music = MusicManager::Instance();
    music->PlayEffectMusic(ESoundType::Hint, true);
    music->SetBgMute(true);
    music->SetEffectMute(true);
    music->SetVibrate(true);
    EXPECT_TRUE(Effects().empty());
    EXPECT_EQ(ReadData("MusicSettingData"), R"({"IsMusicMute":true,"IsAudioMute":true,"IsVibrate":true})");

    Start();
    ASSERT_TRUE(StepToHome());
    music = MusicManager::Instance();
    EXPECT_TRUE(music->isMusicMute && music->isAudioMute && music->isVibrateMute);
    music->PlayEffectMusic(ESoundType::Hint, true);
    EXPECT_TRUE(Effects().empty());
    EXPECT_FALSE(IsMusicOn());
    music->SetBgMute(false);
    EXPECT_TRUE(IsMusicOn()) << "it was waiting";
}
