#include "engine/device/Device.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"

#include <SDL_version.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>

#include <sys/utsname.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace engine {

namespace {

std::string Setting(std::initializer_list<const char*> names)
{
    for (const char* name : names) {
        if (const char* value = std::getenv(name); value != nullptr && *value != '\0') {
            return value;
        }
    }
    return {};
}

std::string FirstLine(const char* path, const char* missing)
{
    std::string line;
    std::getline(std::ifstream(path), line);
    return line.empty() ? missing : line;
}

/// From a setting such as "de_AT.UTF-8".
void FindLanguage(DeviceFacts& facts)
{
    const std::string locale = Setting({ "LC_ALL", "LC_MESSAGES", "LANG" });
    const std::string name = locale.substr(0, locale.find_first_of(".@"));
    const std::size_t line = name.find('_');
    const bool isKnown = !name.empty() && name != "C" && name != "POSIX";
    facts.language = isKnown ? name.substr(0, line) : "en";
    facts.region = !isKnown ? "US" : line == std::string::npos ? "" : name.substr(line + 1);
}

std::string FindTimeZone()
{
    if (std::string zone = Setting({ "TZ" }); !zone.empty()) {
        return zone;
    }
    std::error_code error;
    const std::string place = fs::canonical("/etc/localtime", error).string();
    constexpr std::string_view Folder = "/zoneinfo/";
    const std::size_t start = place.find(Folder);
    return start == std::string::npos ? "UTC" : place.substr(start + Folder.size());
}

/// Where the desktop keeps the user's pictures, as its settings name it.
std::string FindPicturesFolder()
{
    const std::string home = Setting({ "HOME" });
    std::string folder = Setting({ "XDG_PICTURES_DIR" });
    std::ifstream settings(home + "/.config/user-dirs.dirs");
    constexpr std::string_view Start = "XDG_PICTURES_DIR=\"";
    for (std::string line; folder.empty() && std::getline(settings, line);) {
        if (line.starts_with(Start)) {
            folder = line.substr(Start.size(), line.find('"', Start.size()) - Start.size());
        }
    }
    if (folder.starts_with("$HOME")) {
        folder.replace(0, 5, home);
    }
    return folder.empty() ? home + "/Pictures" : folder;
}

struct DeviceState {
    DeviceFacts facts;
    std::string identifier;

    DeviceState()
    {
        const AppOptions& options = App::Current().Options();
        FindLanguage(facts);
        facts.timeZone = FindTimeZone();
        facts.brand = FirstLine("/sys/class/dmi/id/sys_vendor", "Linux");
        facts.model = FirstLine("/sys/class/dmi/id/product_name", "PC");
        utsname system {};
        uname(&system);
        facts.system = std::string(system.sysname) + " " + system.release;
        facts.appName = options.title;
        facts.appVersion = options.version;
        facts.memory =
            static_cast<int>(static_cast<std::int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
        facts.handsAddressesOver = options.hasWindow;
        facts.picturesFolder = options.hasWindow ? FindPicturesFolder() : Folders::Persistent() + "/Pictures";

        const std::string path = Folders::Persistent() + "/device.json";
        if (Files::Exists(path)) {
            App::Guard([&] { FillFromJson(facts, Files::ReadText(path), JsonFlavour::Record); });
        }
    }
};

constexpr std::size_t IdentifierLength = 32;

std::string MakeIdentifier()
{
    std::random_device random;
    std::string identifier;
    while (identifier.size() < IdentifierLength) {
        identifier += "0123456789abcdef"[random() % 16];
    }
    return identifier;
}

} // namespace

void DeviceFacts::Describe(Type<DeviceFacts>& type)
{
    type.Field("language", &DeviceFacts::language);
    type.Field("region", &DeviceFacts::region);
    type.Field("timeZone", &DeviceFacts::timeZone);
    type.Field("brand", &DeviceFacts::brand);
    type.Field("model", &DeviceFacts::model);
    type.Field("system", &DeviceFacts::system);
    type.Field("appName", &DeviceFacts::appName);
    type.Field("appVersion", &DeviceFacts::appVersion);
    type.Field("memory", &DeviceFacts::memory);
    type.Field("freeDisk", &DeviceFacts::freeDisk);
    type.Field("platformVersion", &DeviceFacts::platformVersion);
    type.Field("systemProperties", &DeviceFacts::systemProperties);
    type.Field("isInEditor", &DeviceFacts::isInEditor);
    type.Field("safeArea", &DeviceFacts::safeArea);
    type.Field("grantsPermissions", &DeviceFacts::grantsPermissions);
    type.Field("opensAddresses", &DeviceFacts::opensAddresses);
    type.Field("handsAddressesOver", &DeviceFacts::handsAddressesOver);
    type.Field("picturesFolder", &DeviceFacts::picturesFolder);
}

DeviceFacts& Device::Facts()
{
    return PerRun<DeviceState>().facts;
}

std::int64_t Device::FreeDisk()
{
    return Facts().freeDisk.value_or(Folders::FreeBytes() >> 20);
}

std::string Device::SystemProperty(std::string_view name)
{
    const std::string* value = Facts().systemProperties.Find(std::string(name));
    return value == nullptr ? std::string() : *value;
}

std::string Device::EngineVersion()
{
    SDL_version version;
    SDL_GetVersion(&version);
    return Format("{}.{}.{}", version.major, version.minor, version.patch);
}

const std::string& Device::Identifier()
{
    std::string& identifier = PerRun<DeviceState>().identifier;
    if (!identifier.empty()) {
        return identifier;
    }
    const std::string path = Folders::Persistent() + "/device-id";
    try {
        if (Files::Exists(path)) {
            identifier = Files::ReadText(path);
        }
        if (identifier.size() != IdentifierLength) {
            identifier = MakeIdentifier();
            Files::Write(path, identifier);
        }
    } catch (const FileFailure& failure) { // the program needs one all the same
        Log::Error(failure.what());
        identifier = identifier.empty() ? MakeIdentifier() : identifier;
    }
    return identifier;
}

} // namespace engine
