#include "support/TestApp.h"

#include "engine/app/Random.h"

#include <cstdlib>
#include <iostream>

namespace engine::test {

std::string ContentFolder()
{
    return VISTORO_CONTENT_DIR;
}

std::string NetworkFolder()
{
    return (std::filesystem::path(ContentFolder()).parent_path() / "test_network").string();
}

namespace {

/// Whoever runs the tests: their machine speaks English, keeps universal time and uses no proxy.
const bool isTheSameForAll = [] {
    setenv("LC_ALL", "C.UTF-8", 1);
    setenv("TZ", "UTC", 1);
    for (const char* proxy : { "http_proxy", "https_proxy", "HTTPS_PROXY", "all_proxy", "ALL_PROXY" }) {
        unsetenv(proxy);
    }
    return true;
}();

std::uint64_t Seed()
{
    const char* chosen = std::getenv("VISTORO_SEED");
    return chosen != nullptr ? std::stoull(chosen) : 1;
}

} // namespace

AppTest::AppTest()
{
    std::string pattern = (std::filesystem::temp_directory_path() / "vistoro-test-XXXXXX").string();
    dataFolder = mkdtemp(pattern.data());
    listener = Log::AddListener([this](const LogLine& line) {
        if (line.kind != LogKind::Log) {
            const std::lock_guard lock(mutex);
            complaints.push_back(line.text);
        }
    });
    Begin();
}

void AppTest::Begin(std::optional<Vector2> pictureSize)
{
    AppOptions options;
    options.dataFolder = dataFolder.string();
    options.contentFolder = ContentFolder();
    options.hasWindow = false;
    options.draws = pictureSize.has_value();
    options.windowSize = pictureSize.value_or(options.windowSize);
    Run(std::move(options));
}

void AppTest::Run(AppOptions options)
{
    app.reset();
    app = std::make_unique<App>(std::move(options));
    Random::SetSeed(Seed());
}

bool AppTest::Complained(std::string_view part)
{
    const std::lock_guard lock(mutex);
    return std::erase_if(complaints, [&](const std::string& line) { return line.find(part) != line.npos; }) > 0;
}

void AppTest::Restart()
{
    Begin();
}

void AppTest::Draw(Vector2 size)
{
    Begin(size);
}

AppTest::~AppTest()
{
    app.reset();
    Log::RemoveListener(listener);
    for (const std::string& complaint : complaints) {
        ADD_FAILURE() << "unexpected complaint: " << complaint;
    }
    if (HasFailure()) {
        std::cout << "Played with VISTORO_SEED=" << Seed() << std::endl;
    }
    std::filesystem::remove_all(dataFolder);
}

} // namespace engine::test
