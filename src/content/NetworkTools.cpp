#include "content/NetworkTools.h"

#include "content/DownloadCache.h"
#include "core/CoroutineTools.h"
#include "core/GameLog.h"
#include "core/NetworkUtil.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/device/Device.h"
#include "engine/types/EnumNames.h"
#include "services/FirebaseUtil.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <set>

namespace vistoro {

using engine::LogKind;

namespace {

/// Megabytes that downloads leave on the disk: the player's progress needs them.
constexpr std::int64_t KeptFree = 50;

/// Files that have failed take turns until one arrives: else who has looked at many pictures would ask a server that is
/// down more often than who waits for one.
constexpr double BetweenTurns = 3; // seconds

/// Before a server is asked again for a file that is damaged there, as after an upload that was cut short: each such
/// answer costs the player its whole size.
constexpr double DamagePause = 20 * 60; // seconds

struct State {
    std::map<std::string, double> pauses; // of damaged files, by their address: until then, in unscaled time
    std::set<NetworkTools::Task> failed; // since anything has arrived
    double nextTurn = 0; // of one of these, unscaled time
    std::map<int, std::deque<NetworkTools::Task>> dictionaryTasks;
    std::vector<NetworkTools::Task> dowingTasks;
    std::int64_t forwardFrame = 0; // the latest one in which tasks have moved forward,
    std::ptrdiff_t forward = 0; // and how many
    int downloaders = 0;
    bool isDiskFull = false;
};

State& TheState()
{
    return engine::PerRun<State>();
}

/// Networks that ask for a login first answer everything with a page of theirs.
bool IsWebPage(std::string_view answer)
{
    const auto isSame = [](char one, char other) { return std::tolower(static_cast<unsigned char>(one)) == other; };
    answer.remove_prefix(std::min(answer.find_first_not_of(" \t\r\n"), answer.size()));
    return std::ranges::any_of(std::array<std::string_view, 2> { "<!doctype", "<html" },
        [&](std::string_view begin) { return std::ranges::equal(answer.substr(0, begin.size()), begin, isSame); });
}

/// A server in trouble may say so to everybody with status 200: in a short text.
bool IsMessage(std::string_view answer)
{
    constexpr std::size_t Longest = 16 << 10;
    return answer.size() < Longest && answer.find('\0') == answer.npos;
}

/// What is wrong with the answer; empty: nothing.
engine::Task<std::string> FailureOf(engine::WebRequest request, FileCheck check)
{
    if (!request.Succeeded()) {
        co_return request.Failure();
    }
    if (request.Text().empty()) {
        co_return "The answer is empty";
    }
    if (IsWebPage(request.Text())) {
        co_return "The answer is a web page";
    }
    if (check) {
        const engine::OnThread checking([check, request] { check(request.Bytes()); });
        try {
            co_await checking;
        } catch (const std::exception& failure) {
            if (!IsMessage(request.Text())) {
                TheState().pauses[request.Url()] = engine::Clock::UnscaledTime() + DamagePause;
            }
            co_return std::string("The file is damaged: ") + failure.what();
        }
    }
    co_return std::string();
}

engine::Task<> Store(std::string path, engine::WebRequest request)
{
    if (!DownloadCache::Holds(path)) {
        throw engine::FileFailure("'" + path + "' is no place for downloads");
    }
    const engine::OnThread writing([path, request] { DownloadCache::Write(path, request.Bytes()); });
    co_await writing;
}

/// Before anything is asked for, since the player may pay for the traffic. A disk that says "0" may
/// just not tell: there the write shows it.
bool HasRoom()
{
    const std::int64_t free = engine::Device::FreeDisk();
    return free == 0 || free >= KeptFree;
}

void ReportUnwritten(const DownLoadTask& task, const std::exception_ptr& failure)
{
    FirebaseUtil::LogMessage("File path : " + task.FilePath(), true);
    FirebaseUtil::LogMessage("Log : " + engine::DescribeFailure(failure), true);
    FirebaseUtil::LogException(std::make_exception_ptr(engine::FileFailure("File write data fail")));
    task.LogInfo("写入文件失败", LogKind::Error);
}

/// The task has its end before anybody hears of it: they may queue it again at once.
void End(const NetworkTools::Task& task, DownLoadTaskStatus status)
{
    task->SetStatus(status);
    std::erase(TheState().dowingTasks, task);
    task->SetRequestNull();
}

void Fail(const NetworkTools::Task& task, const std::string& failure)
{
    TheState().failed.insert(task);
    End(task, DownLoadTaskStatus::Fail);
    task->OnFailCallBack(*task, failure);
    task->LogInfo("下载失败，超出重试次数", LogKind::Error);
}

engine::Task<> Download(NetworkTools::Task task)
{
    if (task->IsFile() && !HasRoom()) {
        TheState().isDiskFull = true;
        Fail(task, "The disk is nearly full");
        co_return;
    }
    // A copy: damage that this download meets costs it one try, and no pause.
    const std::map<std::string, double> pauses = TheState().pauses;
    std::string failure;
    for (int tryNumber = 0; tryNumber < task->RestartCount(); ++tryNumber) {
        engine::WebRequest request = task->CreateRequest(tryNumber);
        const auto pause = pauses.find(request.Url());
        if (pause != pauses.end() && engine::Clock::UnscaledTime() < pause->second) {
            failure = "The file was damaged a moment ago";
            continue;
        }
        if (TheState().failed.contains(task)) {
            TheState().nextTurn = engine::Clock::UnscaledTime() + BetweenTurns;
        }
        task->SetStatus(DownLoadTaskStatus::DownLoading);
        task->LogInfo("开始请求", LogKind::Log);
        request.Send();
        co_await request;

        engine::Task<std::string> checking = FailureOf(request, task->Check);
        failure = co_await checking;
        if (!failure.empty()) {
            task->LogInfo("下载失败 error:" + failure, LogKind::Error);
            FirebaseUtil::LogMessage("ID:" + task->GetID() + " Task Download Fail, error:" + failure, true);
            continue;
        }
        try {
            if (task->IsFile()) {
                engine::Task<> storing = Store(task->FilePath(), request);
                co_await storing;
                TheState().isDiskFull = false;
            }
        } catch (...) {
            TheState().isDiskFull = engine::Device::FreeDisk() < KeptFree;
            failure = engine::DescribeFailure(std::current_exception());
            ReportUnwritten(*task, std::current_exception());
            continue;
        }
        task->LogInfo("下载完成", LogKind::Warning);
        task->SetData(request);
        TheState().pauses.erase(request.Url());
        TheState().failed.clear();
        End(task, DownLoadTaskStatus::Complete);
        task->OnSucceedCallBack(*task);
        co_return;
    }
    Fail(task, failure);
}

/// What loads by itself begins only while nothing else is on its way, and the level lists, which have no other host,
/// come one by one. So they leave a downloader, and the line, to what the player waits for.
bool MayBegin(const NetworkTools::Task& task)
{
    if (TheState().failed.contains(task) && engine::Clock::UnscaledTime() < TheState().nextTurn) {
        return false;
    }
    const auto holdsUp = [&](const NetworkTools::Task& other) {
        if (task->Priority() == NetworkTools::SuperPriority) {
            return other->Priority() == task->Priority();
        }
        return !(other->IsHurried() && other->HasFailed()); // it may never come, and is tried for ever
    };
    return task->IsHurried() || std::ranges::none_of(NetworkTools::DowingTasks(), holdsUp);
}

/// Runs for as long as the program. Whatever goes wrong with one task ends that task only.
engine::Task<> RunDownloader()
{
    while (true) {
        if (!NetworkUtil::IsNetAvaliable()) {
            co_await engine::Frames(1);
            continue;
        }
        if (const NetworkTools::Task task = NetworkTools::GetTask()) {
            TheState().dowingTasks.push_back(task);
            NetworkTools::LogAllDownloadTaskQueue();
            try {
                engine::Task<> download = Download(task);
                co_await download;
            } catch (...) {
                const std::string failure = engine::DescribeFailure(std::current_exception());
                engine::Log::Exception(std::current_exception());
                const auto& running = NetworkTools::DowingTasks();
                if (std::find(running.begin(), running.end(), task) != running.end()) {
                    engine::App::Guard([&] { Fail(task, failure); });
                }
            }
        }
        co_await engine::Frames(2);
    }
}

} // namespace

bool NetworkTools::AddTask(const Task& task, bool addFirst)
{
    const auto& running = DowingTasks();
    if (std::find(running.begin(), running.end(), task) != running.end()) {
        engine::Log::Error("任务已经在下载了,添加失败");
        return false;
    }
    std::deque<Task>& level = TheState().dictionaryTasks[task->Priority()];
    if (std::find(level.begin(), level.end(), task) != level.end()) {
        engine::Log::Error("任务已经在排队了,添加失败");
        return false;
    }
    level.insert(addFirst ? level.begin() : level.end(), task);
    task->LogInfo("添加到等级" + std::to_string(task->Priority()) + "下载队列", LogKind::Log);
    task->SetStatus(DownLoadTaskStatus::LineUping);
    return true;
}

void NetworkTools::AddTasks(const DownLoadTasks& tasks)
{
    for (const Task& task : tasks.Tasks()) {
        AddTask(task);
    }
}

void NetworkTools::MoveFirst(const Task& task, bool first)
{
    if (task->Status() != DownLoadTaskStatus::LineUping) {
        task->LogInfo("不是在下载排队 中:" + engine::EnumName(task->Status()), LogKind::Log);
    } else if (TryRemoveTask(task)) {
        if (first) {
            task->Hurry();
            task->SetPriority(std::min(task->Priority(), HighPriority));
        }
        std::deque<Task>& level = TheState().dictionaryTasks[task->Priority()];
        level.insert(first ? level.begin() : level.end(), task);
    }
}

void NetworkTools::MoveForward(const Task& task, bool isLarge)
{
    State& state = TheState();
    if (std::exchange(state.forwardFrame, engine::Clock::Frame()) != engine::Clock::Frame()) {
        state.forward = 0;
    }
    if (!isLarge) {
        task->Hurry();
    }
    std::deque<Task>& level = state.dictionaryTasks[HighPriority];
    const auto place = [&] { return level.begin() + std::min(state.forward, std::ssize(level)); };
    if (std::find(level.begin(), place(), task) == place() && TryRemoveTask(task)) {
        task->SetPriority(HighPriority);
        level.insert(place(), task);
        ++state.forward;
    }
}

bool NetworkTools::TryRemoveTask(const Task& task)
{
    return std::erase(TheState().dictionaryTasks[task->Priority()], task) > 0;
}

NetworkTools::Task NetworkTools::GetTask()
{
    for (auto& [priority, level] : TheState().dictionaryTasks) {
        if (const auto next = std::ranges::find_if(level, &MayBegin); next != level.end()) {
            Task task = *next;
            level.erase(next);
            GameLog::Log(TAG, "从等级" + std::to_string(priority) + "队列里取出下载任务ID:" + task->GetID());
            return task;
        }
    }
    return nullptr;
}

void NetworkTools::AddDownloader(int count)
{
    for (; count > 0; --count) {
        ++TheState().downloaders;
        CoroutineTools::Instance()->StartRoutine(RunDownloader());
    }
}

int NetworkTools::DownloaderCount()
{
    return TheState().downloaders;
}

void NetworkTools::EnsureDownloaders()
{
    if (DownloaderCount() == 0) {
        AddDownloader(2);
    }
}

bool NetworkTools::IsDiskFull()
{
    return TheState().isDiskFull && engine::Device::FreeDisk() < KeptFree; // the player may have made room since
}

void NetworkTools::LogAllDownloadTaskQueue()
{
    std::string text = "[NetworkTools]::下载队列详细信息==>";
    for (const auto& [priority, level] : DictionaryTasks()) {
        std::string ids;
        for (const Task& task : level) {
            ids += (ids.empty() ? "" : "-") + task->GetID();
        }
        text += "key:" + std::to_string(priority) + (level.empty() ? ",没有待下载任务" : ",value:" + ids) + "<=====>";
    }
    GameLog::Log(TAG, text);
}

const std::map<int, std::deque<NetworkTools::Task>>& NetworkTools::DictionaryTasks()
{
    return TheState().dictionaryTasks;
}

const std::vector<NetworkTools::Task>& NetworkTools::DowingTasks()
{
    return TheState().dowingTasks;
}

} // namespace vistoro
