#pragma once

#include "data/NativeDataBase.h"

#include <memory>
#include <optional>
#include <string>

namespace vistoro {

/// The developers' switches that the game's own code asks for: `IsOpenCheat` first, and then the
/// switch. The options console shows them, with all that developers can do besides: see `debug/`.
class SROptions {
public:
    static SROptions& Current();

    /// The developer switch, off for players. On this device it stays on once the console's entry code was right.
    static bool IsOpenCheat();
    static void SetIsOpenCheat(bool isOpen);

    // These act without the switch.

    /// Another map in place of the very first one.
    static bool cheatEnableTestNoviceMap();
    static void SetCheatEnableTestNoviceMap(bool isOn);
    static std::string cheatNoviceMapID();
    static void SetCheatNoviceMapID(const std::string& mapID);
    bool enableCheatItemStoreStyle = false; ///< the prop stores look as the next one says
    std::optional<int> itemStoreShowStyleIndex; ///< from 1; none: as the remote settings say

    /// Where the content comes from.
    enum class CheatEnv { release = 0, debug = 1 };

    /// What is kept of the options.
    struct DeBugData : NativeDataBase<DeBugData> {
        static void Describe(engine::Type<DeBugData>& type);

        bool oneClickClearance = false;
        CheatEnv cheatEnv = CheatEnv::release;
        bool showWhereIsAllPoint = false;
        std::string whereIsShowMapId;
        std::string whereIsShowPointAnimation;
        int IsWhereIsPointAnimation = 0;
        bool isUesEnergy = true;
        bool IsShowChallengeAllPoint = false;
        bool enableDebugAnalytics = false;
        bool cheatClosePrognostic = false;
        bool cheatEnableShowAllPrognosticLevel = false;
    };
    static const DeBugData& Saved();
    /// Keeps a new value: in a second with the other records, or now.
    template <class Value> static void Keep(Value DeBugData::*field, const Value& value, bool isPromptly = false)
    {
        const std::shared_ptr<DeBugData> record = Record();
        (*record).*field = value;
        record->Save(isPromptly);
    }

    bool OneClickClearance() const { return Saved().oneClickClearance; }
    CheatEnv ConfigEnv() const { return Saved().cheatEnv; }
    bool IsWhereIsAllPoint() const { return Saved().showWhereIsAllPoint; }
    std::string WhereIsShowMapId() const { return Saved().whereIsShowMapId; }
    std::string WhereIsShowPointAnimation() const { return Saved().whereIsShowPointAnimation; }
    int IsWhereIsPointAnimation() const { return Saved().IsWhereIsPointAnimation; } ///< from 1; 0: any
    bool isUesEnergy() const { return Saved().isUesEnergy; }
    bool IsShowChallengeAllPoint() const { return Saved().IsShowChallengeAllPoint; }
    bool CheatClosePrognostic() const { return Saved().cheatClosePrognostic; }
    bool CheatEnableShowAllPrognosticLevel() const
    {
        return !CheatClosePrognostic() && Saved().cheatEnableShowAllPrognosticLevel;
    }

    // Only for this run.
    bool ChestIsOpen = true;
    bool IsShowCoinLevel = false;
    bool IsShowCoinAllPoint = false;

private:
    static std::shared_ptr<DeBugData> Record();
};

} // namespace vistoro
