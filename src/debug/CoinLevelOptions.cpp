#include "debug/Subjects.h"

namespace vistoro {

namespace {

/// The bonus levels with coins.
struct CoinLevelOptions {
    static void Describe(engine::Type<CoinLevelOptions>& type)
    {
        Add(type, "IsShowCoinLevel", &SROptions::IsShowCoinLevel).Label("让所有的Coin保持打开的状态");
        Add(type, "IsShowCoinAllPoint", &SROptions::IsShowCoinAllPoint).Label("显示Coin所有的点位");
    }

    static engine::FieldOptions Add(engine::Type<CoinLevelOptions>& type, const char* name, bool SROptions::*isOn)
    {
        return type
            .Property(
                name, [isOn](const CoinLevelOptions&) { return SROptions::Current().*isOn; },
                [isOn](CoinLevelOptions&, bool value) { SROptions::Current().*isOn = value; })
            .Category("金币模式");
    }
};

} // namespace

void AddCoinLevelOptions()
{
    AddOptions<CoinLevelOptions>();
}

} // namespace vistoro
