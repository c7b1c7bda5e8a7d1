#pragma once

#include "data/NativeDataBase.h"

#include <string>

namespace vistoro {

/// The developers' options: one object whose described members the options console
/// shows. They exist in every build. The code that an option changes asks for
/// `IsOpenCheat` first, and then for the option.
class SROptions {
public:
    static void Describe(engine::Type<SROptions>& type);
    static SROptions& Current();
    /// Hands the options to the console; right after the first scene has loaded.
    static void OnStartup();

    /// The developer switch, off for players.
    static bool IsOpenCheat();
    static void SetIsOpenCheat(bool isOpen);

    // Another map in place of the very first one. These two act without the switch.
    static bool cheatEnableTestNoviceMap();
    static std::string cheatNoviceMapID();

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
};

} // namespace vistoro
