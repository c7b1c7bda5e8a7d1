#include "progression/chest/ChestSystem.h"

#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "progression/ChestConfig.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int MostChests = 1'000'000'000;

} // namespace

void ChestSystem::Init()
{
    const int paid = PlayerDataMgr::Instance().playerData->PaidChests;
    if (paid < 0 || paid > MostChests) { // whatever the file holds
        PlayerDataMgr::Instance().ChangeTogether(
            [&](PlayerData& player) { player.PaidChests = std::clamp(paid, 0, MostChests); });
    }
    playerChestData = NativeDataManager::GetNativeData<PlayerChestData>();
    if (IsEnable()) { // the first ladder begins with the first chest
        playerChestData->RefreshStatus();
    }
}

bool ChestSystem::IsEnable() const
{
    if (SROptions::IsOpenCheat() && !SROptions::Current().ChestIsOpen) {
        return false;
    }
    const auto config = GameConfig::GetConfig<ChestConfig>();
    const int maps = PlayerDataMgr::Instance().GetFindItPlayLevelCount();
    return maps >= config->open_level && maps < config->close_level;
}

std::optional<ChestSystem::Filled> ChestSystem::AddFindProgress(int num)
{
    if (!IsEnable() || CompleteChest()) {
        return {};
    }
    ForgetPaid();
    const Filled now { playerChestData->grade, playerChestData->collect_num + num };
    const std::size_t waiting = playerChestData->unpaidGrades.size();
    playerChestData->AddFindCount(num);
    return playerChestData->unpaidGrades.size() > waiting ? std::optional(now) : std::nullopt;
}

std::optional<ChestReward> ChestSystem::NextReward()
{
    ForgetPaid();
    if (playerChestData->unpaidGrades.empty()) {
        return {};
    }
    const int grade = playerChestData->unpaidGrades.front();
    const int coins = GameConfig::GetConfig<ChestConfig>()->GetChestRewardConfig(grade).num;
    return ChestReward { PlayerDataMgr::Instance().playerData->PaidChests, grade, coins };
}

/// The count goes into the same file as the coins, so a program that is killed has saved both or
/// neither. The list of what is owed follows later.
bool ChestSystem::Collect(const ChestReward& reward, int coins)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    if (player.playerData->PaidChests != reward.number) {
        return false;
    }
    return player.ChangeTogether([&](PlayerData& data) {
        ++data.PaidChests;
        player.AddCoin("reward_chest", coins);
    });
}

void ChestSystem::ForgetPaid()
{
    const int paid = PlayerDataMgr::Instance().playerData->PaidChests;
    if (paid == playerChestData->paidBefore) {
        return;
    }
    // Fewer than before: the player's data were lost and began anew.
    std::vector<int>& waiting = playerChestData->unpaidGrades;
    const int done = std::clamp(paid - playerChestData->paidBefore, 0, static_cast<int>(waiting.size()));
    waiting.erase(waiting.begin(), waiting.begin() + done);
    playerChestData->paidBefore = paid;
    playerChestData->Save(false);
}

} // namespace vistoro
