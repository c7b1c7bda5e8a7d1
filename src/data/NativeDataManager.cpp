#include "data/NativeDataManager.h"

#include "core/CoroutineTools.h"
#include "core/FileTools.h"
#include "core/YieldCommon.h"
#include "data/DamagedFile.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <vector>

namespace vistoro {

using engine::Files;
using engine::Folders;
using engine::Log;

namespace {

// File systems take 255 letters, with endings and all.
constexpr std::size_t LongestName = 100;
constexpr std::size_t LongestRecordName = 200; // records are named after such a name and what they hold of it

bool IsName(std::string_view name, std::size_t longest)
{
    const auto isAllowed = [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '_' || c == '-'; };
    return !name.empty() && name.size() <= longest && name.find("..") == name.npos
        && std::all_of(name.begin(), name.end(), isAllowed);
}

struct Records {
    std::map<std::string, std::shared_ptr<INativeDataBase>> saveData;
    std::vector<std::string> waitingSaveFileName;
    bool isInit = false;
};

Records& TheRecords()
{
    return engine::PerRun<Records>();
}

std::shared_ptr<INativeDataBase> Create(const engine::TypeInfo& type)
{
    return std::shared_ptr<INativeDataBase>(dynamic_cast<INativeDataBase*>(type.createTracked()));
}

/// What the file holds, or a new record.
std::shared_ptr<INativeDataBase> LoadOrCreate(const engine::TypeInfo& type, const std::string& path)
{
    if (Files::Exists(path)) {
        try {
            const engine::Json data = engine::Json::Parse(FileTools::ReadTextFile(path));
            if (!data.IsObject()) {
                throw engine::FormatFailure("it holds no record");
            }
            std::shared_ptr<INativeDataBase> record = Create(type);
            engine::ReadObject(type, type.fromTracked(record.get()), data, { engine::JsonFlavour::Record, nullptr });
            return record;
        } catch (...) {
            SetDamagedFileAside(path, std::current_exception());
        }
    }
    return Create(type);
}

engine::Task<> SaveEverySecond()
{
    for (;;) {
        co_await YieldCommon::wait1S;
        NativeDataManager::SaveWaitingData();
    }
}

} // namespace

void NativeDataManager::Init()
{
    if (TheRecords().isInit) {
        return;
    }
    TheRecords().isInit = true;
    CoroutineTools::Instance()->StartRoutine(SaveEverySecond());
    // Whoever leaves the game may not come back to it.
    engine::App::OnPause([](bool isPaused) {
        if (isPaused) {
            SaveWaitingData();
        }
    });
    engine::App::OnQuit(&SaveWaitingData);
}

std::shared_ptr<INativeDataBase> NativeDataManager::Get(
    const engine::TypeInfo& type, std::string fileName, bool isNewData)
{
    if (fileName.empty()) {
        fileName = type.Name();
    }
    if (!IsName(fileName, LongestRecordName)) {
        throw engine::ArgumentFailure("'" + fileName + "' can't name a record", "fileName");
    }
    Init();
    const auto known = TheRecords().saveData.find(fileName);
    if (!isNewData && known != TheRecords().saveData.end()) {
        if (&known->second->RecordType() != &type) {
            throw engine::InvalidOperation(
                "the record '" + fileName + "' is a " + known->second->RecordType().Name() + ", no " + type.Name());
        }
        return known->second;
    }
    const std::shared_ptr<INativeDataBase> record = isNewData ? Create(type) : LoadOrCreate(type, PathOf(fileName));
    record->fileName = fileName;
    TheRecords().saveData[fileName] = record;
    record->Init();
    return record;
}

void NativeDataManager::SaveData(const std::string& fileName)
{
    const auto found = TheRecords().saveData.find(fileName);
    if (found == TheRecords().saveData.end()) {
        Log::Error("不存在在数据对象" + fileName);
        return;
    }
    try {
        INativeDataBase& record = *found->second;
        const engine::TypeInfo& type = record.RecordType();
        const engine::Json data =
            engine::WriteObject(type, type.fromTracked(&record), { engine::JsonFlavour::Record, nullptr });
        // After the player's file: a map's record must not begin anew on the disk before the pass is counted there.
        FileTools::WriteTextFileLater(
            PathOf(fileName), data.Print(true), &FileTools::ReportFailedWrite, PlayerDataMgr::JsonPath());
    } catch (...) {
        Log::Info(engine::DescribeFailure(std::current_exception()));
        Log::Error("保存失败：" + fileName);
    }
}

void NativeDataManager::AddSaveDataList(const std::string& fileName)
{
    auto& waiting = TheRecords().waitingSaveFileName;
    if (std::find(waiting.begin(), waiting.end(), fileName) == waiting.end()) {
        waiting.push_back(fileName);
    }
}

void NativeDataManager::SaveWaitingData()
{
    for (const std::string& name : std::exchange(TheRecords().waitingSaveFileName, {})) {
        const auto found = TheRecords().saveData.find(name);
        if (found == TheRecords().saveData.end()) {
            Log::Error("不存在在数据对象" + name);
            continue;
        }
        const std::shared_ptr<INativeDataBase> record = found->second; // saving may replace it
        engine::App::Guard([&] { record->Save(true); });
    }
}

bool NativeDataManager::DeleteData(const std::string& fileName)
{
    const std::string path = PathOf(fileName);
    if (!IsName(fileName, LongestRecordName) || !Files::Exists(path)) {
        return false;
    }
    FileTools::DeleteFile(path);
    Log::Info("删除存档：" + path);
    return true;
}

void NativeDataManager::DeleteAllLevelData()
{
    for (const std::string& file : Files::ListFiles(Folders::Persistent() + "/levelConfig", false)) {
        Log::Info("删除存档文件: " + file);
        FileTools::DeleteFile(file);
    }
}

void NativeDataManager::DeleteAllMapAsset()
{
    for (const std::string& folder : Files::ListFolders(Folders::Persistent() + "/AllLevelAssets", false)) {
        Log::Info("删除存档文件: " + folder);
        Files::DeleteFolder(folder);
    }
}

std::string NativeDataManager::PathOf(const std::string& fileName)
{
    return Folders::Persistent() + "/NativeData/" + fileName + ".json";
}

bool NativeDataManager::IsSafeName(std::string_view name)
{
    return IsName(name, LongestName);
}

} // namespace vistoro
