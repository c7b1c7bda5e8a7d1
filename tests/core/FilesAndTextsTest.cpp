#include "core/FileTools.h"
#include "core/FileUtil.h"
#include "core/SerializeTools.h"
#include "core/StorageTool.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/LineFile.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "support/TestApp.h"

#include <fstream>

namespace vistoro {
namespace {

struct Treasure {
    static void Describe(engine::Type<Treasure>& type)
    {
        type.Field("name", &Treasure::name);
        type.Field("place", &Treasure::place);
        type.Field("count", &Treasure::count);
    }
    std::string name;
    engine::Vector3 place;
    int count = 3;
};

class FilesAndTextsTest : public engine::test::AppTest {
protected:
    std::string Path(const std::string& name) const { return (dataFolder / name).string(); }
    std::vector<std::string> Names(std::vector<std::string> paths) const
    {
        for (std::string& path : paths) {
            path = path.substr(dataFolder.string().size() + 1);
        }
        return paths;
    }
};

TEST_F(FilesAndTextsTest, AFailedWriteIsReportedAndKeepsTheOldFile)
{
    EXPECT_TRUE(FileTools::WriteTextFile(Path("a/b/save.json"), "old"));
    EXPECT_EQ(FileTools::ReadTextFile(Path("a/b/save.json")), "old");

    EXPECT_FALSE(FileTools::WriteTextFile(Path("a/b/save.json/inner"), "new")); // its folder is a file
    EXPECT_FALSE(FileTools::WriteBytesFile(Path("a/b/save.json/inner"), {}));
    EXPECT_THROW(FileTools::WriteBytesFile(Path("a/b/save.json/inner"), {}, true), engine::FileFailure);
    FileTools::DeleteFile(Path("missing"));
    FileTools::WriteTextFileLater(Path("a/b/save.json/inner"), "new");
    Talvo::LocalCloudBackend::Instance().Start([](bool) {});
    const auto& reports = Talvo::LocalCloudBackend::Instance().crashReports.Entries();
    const auto countReports = [&] {
        return std::ranges::count_if(reports,
            [](const engine::Json& entry) { return entry.Print() == R"({"exception":"WriteTextFile fail"})"; });
    };
    EXPECT_TRUE(app->StepUntil([&] { return countReports() == 2; }));
    EXPECT_EQ(TakeComplaints().size(), 5u);
    EXPECT_EQ(FileTools::ReadTextFile(Path("a/b/save.json")), "old");
    EXPECT_THROW(FileTools::ReadTextFile(Path("missing")), engine::FileNotFound);
}

TEST_F(FilesAndTextsTest, WhatMustNotBeLostIsWrittenAsSoonAsItCanBe)
{
    const auto block = [this] { std::ofstream(Path("folder")) << "in the way"; };
    const auto free = [this] { std::filesystem::remove(Path("folder")); };
    block();
    FileTools::WriteTextFileLater(Path("folder/save"), "old");
    FileTools::WriteTextFileLater(Path("folder/other"), "other");
    Step(4, 1);
    FileTools::WriteTextFileLater(Path("folder/save"), "new");
    app->StepUntil([] { return false; }, 4);
    EXPECT_EQ(TakeComplaints().size(), 2u) << "one for each file";
    free();
    EXPECT_TRUE(app->StepUntil([this] {
        return std::filesystem::exists(Path("folder/save")) && std::filesystem::exists(Path("folder/other"));
    }));
    EXPECT_EQ(FileTools::ReadTextFile(Path("folder/save")), "new");
    EXPECT_EQ(FileTools::ReadTextFile(Path("folder/other")), "other");
    Step(2); // the game has heard of it

    std::filesystem::remove_all(Path("folder"));
    block();
    FileTools::WriteTextFileLater(Path("folder/save"), "last");
    EXPECT_TRUE(app->StepUntil([this] { return !TakeComplaints().empty(); }));
    free();
    engine::App::Quit(); // before the next try
    Step();
    engine::Files::FinishWriting();
    EXPECT_EQ(FileTools::ReadTextFile(Path("folder/save")), "last");
}

TEST_F(FilesAndTextsTest, FoldersAreListedAndCopiedWhole)
{
    for (const char* name : { "m/b", "m/a", "m/s1/t", "m/s1/u/v", "m/s2/w", "m/s2/.hidden", "m/s2/~draft" }) {
        FileTools::WriteTextFile(Path(name), name);
    }
    EXPECT_EQ(Names(*FileTools::GetAllFile(Path("m"))),
        (std::vector<std::string> { "m/a", "m/b", "m/s1/t", "m/s1/u/v", "m/s2/.hidden", "m/s2/w", "m/s2/~draft" }));
    EXPECT_EQ(Names(FileTools::GetAllDirectory(Path("m"))), (std::vector<std::string> { "m/s1", "m/s1/u", "m/s2" }));
    EXPECT_EQ(FileTools::GetAllFile(Path("missing")), std::nullopt);
    EXPECT_EQ(TakeComplaints().size(), 1u);

    FileTools::CopyFolder(Path("m/s1"), Path("copy"));
    EXPECT_EQ(FileTools::ReadTextFile(Path("copy/s1/u/v")), "m/s1/u/v");
    TalvoFramework::FileUtil::CopyDir(Path("m"), Path("n"));
    EXPECT_EQ(Names(*FileTools::GetAllFile(Path("n"))),
        (std::vector<std::string> { "n/a", "n/b", "n/s1/t", "n/s1/u/v", "n/s2/w" }));
    TalvoFramework::FileUtil::CreateDir(Path("n"), true);
    EXPECT_TRUE(FileTools::GetAllFile(Path("n"))->empty());
}

TEST_F(FilesAndTextsTest, WritingWithoutWaitingSurvivesAFailure)
{
    using TalvoFramework::FileUtil;
    for (const char* name : { "x/y", "x/y/z" }) { // the second one's folder is a file
        const engine::Routine writing = engine::Start(FileUtil::WriteFileAsync(Path(name), "text"));
        EXPECT_TRUE(app->StepUntil([&] { return !writing.IsRunning(); }));
    }
    EXPECT_EQ(FileTools::ReadTextFile(Path("x/y")), "text");
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(FilesAndTextsTest, ObjectsBecomeTextAndBack)
{
    const Treasure shell { "shell", { 1, 2.5f, 0 }, 7 };
    const std::string text = SerializeTools::JsonObjToString(shell);
    EXPECT_EQ(text,
        "{\n  \"name\": \"shell\",\n  \"place\": {\n    \"x\": 1.0,\n    \"y\": 2.5,\n    \"z\": 0.0\n  },\n"
        "  \"count\": 7\n}");
    EXPECT_EQ(SerializeTools::JsonStringToObj<Treasure>(text).place, shell.place);
    EXPECT_EQ(SerializeTools::EngineJsonStringToObj<Treasure>("{}").count, 3);

    const auto failure = [](std::string_view damaged) -> std::string {
        try {
            SerializeTools::JsonStringToObj<Treasure>(damaged);
        } catch (const engine::NullReference& null) {
            return null.what();
        } catch (const engine::FormatFailure&) {
            return "format";
        }
        return "none";
    };
    EXPECT_EQ(failure(""), "JsonConvert DeserializeObject is null");
    EXPECT_EQ(failure("null"), "JsonConvert DeserializeObject is null\nDeserialize string is : null");
    EXPECT_EQ(failure("{\"name\""), "format");

    EXPECT_EQ(JsonParser::ToObject<Treasure>(" {\"count\": 4}\n")->count, 4);
    EXPECT_FALSE(JsonParser::ToObject<Treasure>("<html>"));
    EXPECT_TRUE(TakeComplaints().empty());
    EXPECT_FALSE(JsonParser::ToObject<Treasure>("{count}"));
    EXPECT_EQ(TakeComplaints().size(), 1u);
}

TEST_F(FilesAndTextsTest, TheOldStoreKeepsAndClearsObjects)
{
    StorageTool::SaveClassToLocal(Treasure { "coin", {}, 5 });
    Treasure loaded;
    EXPECT_TRUE(StorageTool::LoadClassFromLocal(loaded));
    EXPECT_EQ(loaded.count, 5);
    EXPECT_TRUE(engine::Files::Exists(Path("Treasure_RELEASE.data")));
    StorageTool::SaveFileToLocal("Treasure", "binary of an old version");
    EXPECT_FALSE(StorageTool::LoadClassFromLocal(loaded));
    EXPECT_EQ(TakeComplaints().size(), 1u);
    StorageTool::ClearLocalData<Treasure>();
    StorageTool::ClearLocalData<Treasure>();
    EXPECT_FALSE(engine::Files::Exists(Path("Treasure_RELEASE.data")));
}

TEST_F(FilesAndTextsTest, ALineFileGoesOnUntilItIsTooLarge)
{
    for (const char* line : { "one", "two", "three" }) {
        engine::LineFile(Path("log/lines"), 7).Write(line);
    }
    EXPECT_EQ(FileTools::ReadTextFile(Path("log/lines")), "three\n");
    engine::LineFile open(Path("log/lines"), 7);
    for (const char* line : { "four", "five" }) {
        open.Write(line);
    }
    EXPECT_EQ(FileTools::ReadTextFile(Path("log/lines")), "five\n");
    EXPECT_THROW(engine::LineFile(Path("log")), engine::FileFailure);
}

} // namespace
} // namespace vistoro
