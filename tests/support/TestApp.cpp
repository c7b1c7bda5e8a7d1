#include "support/TestApp.h"

#include <cstdlib>

namespace engine::test {

AppTest::AppTest()
{
    std::string pattern = (std::filesystem::temp_directory_path() / "vistoro-test-XXXXXX").string();
    dataFolder = mkdtemp(pattern.data());
    listener = Log::AddListener([this](const LogLine& line) {
        if (line.kind != LogKind::Log) {
            complaints.push_back(line.text);
        }
    });
    Begin();
}

void AppTest::Begin()
{
    AppOptions options;
    options.dataFolder = dataFolder.string();
    options.hasWindow = false;
    options.draws = false;
    app = std::make_unique<App>(std::move(options));
}

void AppTest::Restart()
{
    app.reset();
    Begin();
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
