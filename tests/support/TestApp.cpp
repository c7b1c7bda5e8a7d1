#include "support/TestApp.h"

#include <cstdlib>

namespace engine::test {

std::string ContentFolder()
{
    return VISTORO_CONTENT_DIR;
}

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
    app = std::make_unique<App>(std::move(options));
}

void AppTest::Restart()
{
    app.reset();
    Begin();
}

void AppTest::Draw(Vector2 size)
{
    app.reset();
    Begin(size);
}

AppTest::~AppTest()
{
    app.reset();
    Log::RemoveListener(listener);
    for (const std::string& complaint : complaints) {
        ADD_FAILURE() << "unexpected complaint: " << complaint;
    }
    std::filesystem::remove_all(dataFolder);
}

} // namespace engine::test
