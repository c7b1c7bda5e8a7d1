#include "data/ChallengeGameProgress.h"
#include "data/NativeDataManager.h"
#include "debug/Subjects.h"
#include "hud/LevelClock.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "progression/EnergySystem.h"

namespace vistoro {

namespace {

class ChallengeOptions {
public:
    static void Describe(engine::Type<ChallengeOptions>& type)
    {
        constexpr const char* Group = "挑战模式";
        Kept(type, "isUesEnergy", &SROptions::DeBugData::isUesEnergy)
            .Category(Group)
            .Label("挑战模式是否使用体力打开关卡");
        Kept(type, "IsShowChallengeAllPoint", &SROptions::DeBugData::IsShowChallengeAllPoint)
            .Category(Group)
            .Label("显示挑战模式所有点位和提示圈");
        type.Property("PassLevel", &ChallengeOptions::PassLevel, &ChallengeOptions::SetPassLevel)
            .Category(Group)
            .Label("挑战解锁的关卡数量");
        type.Field("ChallengeType", &ChallengeOptions::challengeType).Category(Group);
        type.Operation("AddEnergy", &ChallengeOptions::AddEnergy).Category(Group).Label("添加体力");
        type.Operation("ChallengeTimeOver", &ChallengeOptions::ChallengeTimeOver)
            .Category(Group)
            .Label("挑战模式倒计时结束");
    }

private:
    static std::shared_ptr<ChallengeGameProgress> Progress()
    {
        return NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress");
    }
    int PassLevel() const { return Progress()->GetChallengeTypeProgress(challengeType); }
    void SetPassLevel(int count) { Progress()->SetChallengeTypePassLevel(challengeType, count); }

    void AddEnergy() { EnergySystem::Instance()->AddEnergy(10); }
    void ChallengeTimeOver()
    {
        if (const engine::Ref<ChallengeLevelView> level = ChallengeLevelView::Running()) {
            level->Clock()->RunOut();
            engine::OptionsConsole::Hide();
        }
    }

    ChallengeType challengeType = ChallengeType::Balloon; // whose passed levels are shown
};

} // namespace

void AddChallengeOptions()
{
    AddOptions<ChallengeOptions>();
}

} // namespace vistoro
