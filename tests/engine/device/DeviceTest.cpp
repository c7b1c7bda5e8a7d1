#include "support/TestApp.h"

#include "engine/device/Browser.h"
#include "engine/device/Device.h"
#include "engine/device/Gallery.h"
#include "engine/device/PhoneServices.h"
#include "engine/render/Screen.h"
#include "engine/storage/Files.h"

#include <optional>
#include <thread>

namespace engine {
namespace {

class DeviceTest : public test::AppTest {
protected:
    std::string At(const std::string& name) const { return (dataFolder / name).string(); }
};

TEST_F(DeviceTest, AFileChangesItsAnswers)
{
    EXPECT_GT(Device::Facts().memory, 0);
    EXPECT_GT(Device::FreeDisk(), 0);
    EXPECT_EQ(Screen::SafeArea(), (Rect { 0, 0, Screen::Size().x, Screen::Size().y }));
    Files::Write(At("device.json"),
        R"({ "language": "ar", "memory": 900, "freeDisk": 50, "systemProperties": { "debug": "on" },
             "safeArea": { "height": 0.5 } })");
    Restart();
    EXPECT_EQ(Device::Facts().language, "ar");
    EXPECT_EQ(Device::Facts().memory, 900);
    EXPECT_EQ(Device::FreeDisk(), 50);
    EXPECT_EQ(Device::SystemProperty("debug"), "on");
    EXPECT_EQ(Device::SystemProperty("other"), "");
    EXPECT_EQ(Screen::SafeArea().height, Screen::Size().y / 2);
    EXPECT_FALSE(Device::Facts().model.empty()); // what the file does not name stays true
}

TEST_F(DeviceTest, TheIdentifierLastsAndStaysOutOfTheLog)
{
    std::string log;
    const int listener = Log::AddListener([&](const LogLine& line) { log += line.text; });
    const std::string identifier = Device::Identifier();
    EXPECT_EQ(identifier.size(), 32U);
    Restart();
    EXPECT_EQ(Device::Identifier(), identifier);
    Files::Delete(At("device-id"));
    Restart();
    EXPECT_NE(Device::Identifier(), identifier);
    Log::RemoveListener(listener);
    EXPECT_EQ(log.find(identifier), std::string::npos);
}

TEST_F(DeviceTest, EveryoneHasAnIdentifierWhateverTheDiskSays)
{
    Files::Write(At("device-id"), "cut");
    EXPECT_EQ(Device::Identifier().size(), 32U);
    EXPECT_EQ(Files::ReadText(At("device-id")), Device::Identifier());
    Files::Delete(At("device-id"));
    Files::CreateFolder(At("device-id")); // so that nothing can be written there
    Restart();
    const std::string identifier = Device::Identifier();
    EXPECT_EQ(identifier.size(), 32U);
    EXPECT_EQ(Device::Identifier(), identifier);
    EXPECT_EQ(TakeComplaints().size(), 1U);
}

TEST_F(DeviceTest, OpensOnlyAllowedAddresses)
{
    Browser::Allow("friends://page/1");
    const std::pair<const char*, bool> cases[] = { { "https://example.org/?a=1&b=$(x)", true },
        { "HTTP://example.org", true }, { "mailto:a@example.org?subject=Hi%20there", true },
        { "friends://page/1", true }, { "friends://page/12", false }, { "file:///etc/passwd", false },
        { "javascript:alert(1)", false }, { "--help", false }, { "", false }, { "https://a b", false },
        { "https://a\n--help", false } };
    for (const auto& [address, isAllowed] : cases) {
        EXPECT_EQ(Browser::Open(address), isAllowed) << address;
    }
    EXPECT_EQ(TakeComplaints().size(), 7U);
    EXPECT_EQ(Browser::Opened().size(), 4U);
}

TEST_F(DeviceTest, HandsAnAddressOverAsOneArgument)
{
    const std::string opener = At("xdg-open"), result = At("arguments");
    Files::Write(opener, "#!/bin/sh\ncd \"${0%/*}\"\nprintf '%s|' \"$@\" > new\nmv new arguments\n");
    std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    setenv("PATH", (dataFolder.string() + ":" + path).c_str(), 1);
    Device::Facts().handsAddressesOver = true;
    const std::string address = "https://example.org/?a=';touch${IFS}x;'&b=\"$(id)\"";
    EXPECT_TRUE(Browser::Open(address));
    for (int i = 0; i < 60'000 && !Files::Exists(result); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    setenv("PATH", path.c_str(), 1);
    EXPECT_EQ(Files::ReadText(result), address + "|");
}

TEST_F(DeviceTest, ServicesAnswerInALaterFrame)
{
    std::string log;
    const auto note = [&log](const char* name) {
        return [&log, name](bool answer) { log += name + std::string(answer ? "+ " : "- "); };
    };
    Permissions::Request(Permission::Notifications, note("permission"));
    Browser::ShowPage("https://example.org", note("page"));
    Device::Facts().grantsPermissions = false;
    Device::Facts().opensAddresses = false;
    Permissions::Request(Permission::Notifications, note("permission"));
    Browser::ShowPage("https://example.org", note("page"));
    EXPECT_EQ(log, "");
    Step();
    EXPECT_EQ(log, "permission+ page+ permission- page- ");
}

TEST_F(DeviceTest, SavesPicturesUnderPlainNamesOnly)
{
    const auto save = [this](const std::string& album, const std::string& name) {
        std::optional<std::string> answer;
        Gallery::Save(album, name, { 1, 2, 3 }, [&](bool succeeded, const std::string& path) {
            EXPECT_EQ(succeeded, !path.empty());
            answer = path;
        });
        EXPECT_FALSE(answer);
        app->StepUntil([&] { return answer.has_value(); });
        return answer.value_or("no answer");
    };
    const std::string path = save("album", "map 1.jpg");
    EXPECT_EQ(path, Device::Facts().picturesFolder + "/album/map 1.jpg");
    EXPECT_EQ(Files::ReadBytes(path), (std::vector<std::uint8_t> { 1, 2, 3 }));
    for (const auto& [album, name] : { std::pair("album", "../x"), std::pair("album", ".."), std::pair("..", "x"),
             std::pair("a/b", "x"), std::pair("album", ""), std::pair("album", ".hidden") }) {
        EXPECT_EQ(save(album, name), "") << album << " " << name;
    }
    EXPECT_EQ(TakeComplaints().size(), 6U);
}

} // namespace
} // namespace engine
