#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/storage/Files.h"
#include "support/GameApp.h"

#include <algorithm>

using namespace vistoro;

namespace {

class DamagedFilesTest : public vistoro::test::GameApp {
protected:
    /// Paths in the data folder of everything that the game has stored as JSON.
    std::vector<std::string> StoredFiles() const
    {
        std::vector<std::string> files;
        for (const char* folder : { "PlayerData", "NativeData", "GameGlobalData" }) {
            for (const std::string& file : engine::Files::ListFiles((dataFolder / folder).string())) {
                if (file.ends_with(".json")) {
                    files.push_back(std::filesystem::relative(file, dataFolder));
                }
            }
        }
        return files;
    }
};

} // namespace

TEST_F(DamagedFilesTest, WhateverAllFilesHoldTheGameStartsAndThePlayerKeepsTheWallet)
{
    Start();
    ASSERT_TRUE(StepToHome());
    PlayerDataMgr::Instance().AddCoin("gift", 70);
    PlayerDataMgr::Instance().CompleteLevel(ELevelType::Find_It, EMainType::Free, "hawaii");
    app.reset();
    engine::Files::FinishWriting();
    TakeComplaints();
    const std::vector<std::string> files = StoredFiles();
    ASSERT_GE(files.size(), 3u);

    const std::string contents[] = { "", "null", "{ \"cut", "[]", std::string(5'000'000, ' ') + "{",
        std::string(100'000, '['), std::string("\0\xff", 2) };
    for (const std::string& content : contents) {
        const std::string name = content.substr(0, 10) + " of " + std::to_string(content.size());
        for (const std::string& file : files) {
            WriteData(file, content);
        }
        Start();
        EXPECT_TRUE(StepToHome()) << name;
        EXPECT_EQ(PlayerDataMgr::Instance().Coin(), 70) << name;
        EXPECT_EQ(PlayerDataMgr::Instance().GetMainLevel(), 2) << name;
        EXPECT_TRUE(GameGlobalData::LocalData().IsNewDay()) << name;
        app.reset();
        engine::Files::FinishWriting();
        const std::vector<std::string> said = TakeComplaints();
        for (const std::string& file : files) {
            if (std::filesystem::exists(dataFolder / (file + ".bad"))) {
                const auto lines = std::count_if(
                    said.begin(), said.end(), [&](const std::string& line) { return line.find(file) != line.npos; });
                EXPECT_EQ(lines, 1) << file << " with " << name;
                EXPECT_EQ(ReadData(file + ".bad"), content) << file;
            } else {
                EXPECT_TRUE(file.starts_with("NativeData")) << file << " was not looked at";
            }
        }
    }
}
