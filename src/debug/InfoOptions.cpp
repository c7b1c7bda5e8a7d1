/*
 * Shows the ids of the player, the device and the A/B test, copies them to the clipboard, and lets
 * a developer change the new-user flag and the game's quality. The class has no fields: each value
 * is read from its owner when the console asks, and changes go straight back there.
 */
#include "data/GameQuality.h"
#include "data/PlayerDataMgr.h"
#include "debug/Subjects.h"
#include "engine/device/PhoneServices.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/identity/Masked.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

namespace {

using engine::Clipboard;
using Talvo::ZPVConfig;

/// Who plays, and on what.
class InfoOptions {
public:
    static void Describe(engine::Type<InfoOptions>& type)
    {
        constexpr const char* Group = "info";
        const auto player = [](const InfoOptions&) { return PlayerDataMgr::Instance().UUID(); };
        const auto device = [](const InfoOptions&) { return ZPVConfig::ZPV_DEVICE_ID(); };
        // Masked for display only: `CopyABID` copies the id just as `FirebaseUtil` returns it.
        const auto test = [](const InfoOptions&) { return Talvo::Masked(FirebaseUtil::FirebaseABTestID()); };
        type.Property("ZPV_UID", player).Category(Group);
        type.Operation("CopyUID", &InfoOptions::CopyUID).Category(Group).Label("拷贝UID").Sort(1);
        // The sort numbers keep values and their buttons together: 2 is the device id and 3 copies
        // it, 4 is the test id and 5 is shared by the two buttons that belong to it.
        type.Property("DEVICE_ID", device).Category(Group).Sort(2);
        type.Operation("CopyDeviceID", &InfoOptions::CopyDeviceID).Category(Group).Label("拷贝DeviceID").Sort(3);
        type.Property("AB_ID", test).Category(Group).Sort(4);
        type.Operation("GetABID", &InfoOptions::GetABID).Category(Group).Label("获取ABID").Sort(5);
        type.Operation("CopyABID", &InfoOptions::CopyABID).Category(Group).Label("拷贝ABID").Sort(5);
        type.Property(
                "IsNewUser", [](const InfoOptions&) { return ZPVConfig::ZPV_NEW_USER(); },
                [](InfoOptions&, bool isNew) { ZPVConfig::Set_ZPV_NEW_USER(isNew); })
            .Category(Group)
            .Label("中台新用户");
        type.Property(
                "Quality", [](const InfoOptions&) { return GameQuality::Quality(); },
                [](InfoOptions&, EGameQuality quality) { GameQuality::SetQuality(quality); })
            .Category(Group)
            .Label("游戏质量");
    }

private:
    void CopyUID() { Clipboard::Set(PlayerDataMgr::Instance().UUID()); }
    void CopyDeviceID() { Clipboard::Set(ZPVConfig::ZPV_DEVICE_ID()); }
    void CopyABID() { Clipboard::Set(FirebaseUtil::FirebaseABTestID()); }
    void GetABID()
    {
        // The work goes on in a callback, which announces the property by name. The text has to
        // stay the same as the name given in `Describe`.
        FirebaseUtil::InitFirebaseABID([] { engine::OptionsConsole::Announce("AB_ID"); });
    }
};

} // namespace

void AddInfoOptions()
{
    AddOptions<InfoOptions>();
}

} // namespace vistoro
