#pragma once

#include "engine/types/Type.h"

#include <string>

namespace engine::test {

enum class Weather { Sunny, Rain, Snow };

/// Options of every kind, as a game has them.
struct SampleOptions {
    bool unlocksAll = false;
    int coins = 100;
    int style = 1;
    float speed = 1.5f;
    std::int64_t large = 9007199254740993;
    std::string map = "harbour";
    Weather weather = Weather::Rain;
    int rewards = 0;

    std::string Version() const { return "1.0.0 (海滩)"; }
    int Doubled() const { return coins * 2; }
    void Reward() { ++rewards; }

    static void Describe(Type<SampleOptions>& type)
    {
        type.Property("Version", &SampleOptions::Version).Category("info").Label("版本");
        type.Field("unlocksAll", &SampleOptions::unlocksAll).Category("地图解锁").Label("显示全部的预告关卡");
        type.Operation("Reward", &SampleOptions::Reward).Category("金币系统").Label("立即领取奖励").Sort(-1);
        type.Field("coins", &SampleOptions::coins).Category("金币系统").Label("金币数量").Step(50);
        type.Property("Doubled", &SampleOptions::Doubled).Category("金币系统");
        type.Field("style", &SampleOptions::style).Category("金币系统").Label("道具购买弹窗样式调试").Range(1, 3);
        type.Field("speed", &SampleOptions::speed).Category("info").Step(0.5);
        type.Field("large", &SampleOptions::large).Category("info");
        type.Field("map", &SampleOptions::map).Category("地图解锁").Label("固定的地图");
        type.Field("weather", &SampleOptions::weather)
            .Category("地图解锁")
            .Label("Weather in the next level that is opened");
    }
};

} // namespace engine::test
