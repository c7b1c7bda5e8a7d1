#include "engine/storage/Files.h"

#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <condition_variable>
#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace engine {

struct FileWrite::State {
    std::atomic<bool> isDone = false;
    std::exception_ptr failure; // set before `isDone`
    std::atomic<bool> isSeen = false;

    ~State()
    {
        if (failure && !isSeen) {
            Log::Exception(failure);
        }
    }
};

namespace {

constexpr std::string_view UnfinishedSuffix = ".unfinished";

class Descriptor {
public:
    explicit Descriptor(int number) : number(number) { }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor()
    {
        if (number >= 0) {
            close(number);
        }
    }
    operator int() const { return number; }

private:
    int number;
};

[[noreturn]] void Fail(const char* what, const std::string& path)
{
    const int error = errno;
    const std::string message = std::string(what) + " '" + path + "': " + std::strerror(error);
    if (error == ENOENT) {
        throw FileNotFound(message);
    }
    throw FileFailure(message);
}

/// One spelling for each file, so that it has one writer.
std::string Normal(const std::string& path)
{
    fs::path normal = fs::absolute(path).lexically_normal();
    return normal.has_filename() ? normal.string() : normal.parent_path().string();
}

bool IsBelow(std::string_view path, std::string_view folder)
{
    return path.size() > folder.size() && path.starts_with(folder)
        && (folder.ends_with('/') || path[folder.size()] == '/');
}

/// Where a text is written before it takes the file's place.
std::string UnfinishedPath(const fs::path& path)
{
    return (path.parent_path() / ("." + path.filename().string())).string().append(UnfinishedSuffix);
}

/// Whether the path still names this open file.
bool IsStillAt(const std::string& path, int file)
{
    struct stat opened {
    }, named {};
    return fstat(file, &opened) == 0 && stat(path.c_str(), &named) == 0 && opened.st_ino == named.st_ino;
}

/// Opens the file that is written before it takes the real one's place. The name
/// is always the same, so that a killed program leaves at most one behind; the
/// lock keeps a second program on the same folder out of it.
int OpenUnfinished(const std::string& path)
{
    while (true) {
        const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600);
        if (file < 0) {
            Fail("Can't write", path);
        }
        while (flock(file, LOCK_EX) != 0 && errno == EINTR) { }
        if (IsStillAt(path, file)) {
            return file;
        }
        close(file); // the other program has just moved it into place
    }
}

bool WriteAll(int file, std::string_view content)
{
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) {
            return false;
        }
        content.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
    }
    return true;
}

void Replace(const std::string& path, std::string_view content)
{
    const fs::path folder = fs::path(path).parent_path();
    std::error_code error;
    fs::create_directories(folder, error);
    if (error) {
        throw FileFailure("Can't create the folder '" + folder.string() + "': " + error.message());
    }
    const std::string unfinished = UnfinishedPath(path);
    const Descriptor file(OpenUnfinished(unfinished));
    if (ftruncate(file, 0) != 0 || !WriteAll(file, content) || fsync(file) != 0
        || rename(unfinished.c_str(), path.c_str()) != 0) {
        const int reason = errno;
        unlink(unfinished.c_str());
        errno = reason;
        Fail("Can't write", path);
    }
}

/// The files that are being written or wait for it. Belongs to the process: tools
/// write files without a running program.
class Writers {
public:
    using StateRef = std::shared_ptr<FileWrite::State>;

    ~Writers() { Finish({}); }

    void Put(const std::string& path, std::string content, StateRef state, std::string after = {})
    {
        const std::lock_guard lock(mutex);
        if (std::any_of(locked.begin(), locked.end(), [&](const auto& folder) { return IsBelow(path, folder); })) {
            state->isDone = true;
            return;
        }
        File& file = files[path];
        file.next = std::move(content);
        file.after = std::move(after);
        for (const StateRef& older : file.waiting) {
            older->isSeen = true; // should it fail, one line is enough
        }
        file.waiting.push_back(std::move(state));
    }

    /// Writes until nothing waits for this file. Does nothing when another thread is at it.
    void Work(const std::string& path)
    {
        std::unique_lock lock(mutex);
        while (true) {
            const auto found = files.find(path);
            if (found == files.end() || found->second.IsBusy()) {
                return;
            }
            File& file = found->second;
            if (!file.next) {
                files.erase(found);
                return;
            }
            file.writer = std::this_thread::get_id();
            const std::string content = *std::exchange(file.next, std::nullopt);
            auto waiting = std::exchange(file.waiting, {});
            const std::string after = std::exchange(file.after, {});
            lock.unlock();
            if (!after.empty()) {
                Finish(after);
            }
            std::exception_ptr failure;
            try {
                if (HasFailed(after)) {
                    throw FileFailure("'" + path + "' waits for '" + after + "', which can't be written");
                }
                Replace(path, content);
            } catch (...) {
                failure = std::current_exception();
            }
            for (const StateRef& state : waiting) {
                state->failure = failure;
                state->isDone = true;
            }
            waiting.clear(); // unlocked: who hears of a failure there may ask for files
            lock.lock();
            if (failure) {
                failed.insert(path);
            } else {
                failed.erase(path);
            }
            file.writer = {};
            changed.notify_all();
        }
    }

    bool IsWriting(const std::string& path)
    {
        const std::lock_guard lock(mutex);
        return files.contains(path);
    }

    void WaitFor(const FileWrite::State& state)
    {
        std::unique_lock lock(mutex);
        changed.wait(lock, [&] { return state.isDone.load(); });
    }

    /// Returns when nothing is left to write to this file or below this folder;
    /// empty: anywhere. Does waiting writes itself, since the worker threads may
    /// all be waiting here. True when it has dropped one.
    bool Finish(const std::string& place, bool drops = false)
    {
        bool hasDropped = false;
        const auto isThere = [&](const std::string& path) {
            return place.empty() || path == place || IsBelow(path, place);
        };
        // A thread that reports a failed write still counts as the file's writer, and would wait for itself.
        const auto isOther = [](const File& file) { return file.writer != std::this_thread::get_id(); };
        std::unique_lock lock(mutex);
        while (true) {
            const auto found = std::find_if(files.begin(), files.end(),
                [&](const auto& file) { return isThere(file.first) && isOther(file.second); });
            if (found == files.end()) {
                if (drops) {
                    std::erase_if(failed, isThere);
                }
                return hasDropped;
            }
            File& file = found->second;
            if (drops) {
                hasDropped |= file.next.has_value();
                file.next.reset();
                for (const StateRef& state : std::exchange(file.waiting, {})) {
                    state->isDone = true;
                }
            }
            if (file.IsBusy()) {
                changed.wait(lock);
                continue;
            }
            const std::string path = found->first;
            lock.unlock();
            Work(path);
            lock.lock();
        }
    }

    void Lock(const std::string& folder)
    {
        {
            const std::lock_guard lock(mutex);
            locked.push_back(folder);
        }
        Finish(folder, true);
    }
    void BeginAnew()
    {
        const std::lock_guard lock(mutex);
        locked.clear();
        failed.clear();
    }

private:
    struct File {
        std::optional<std::string> next; // the newest content
        std::string after; // the file that goes before it; no two may wait for each other
        std::vector<StateRef> waiting; // for it or for what it replaced
        std::thread::id writer; // who is at it now; nobody: none

        bool IsBusy() const { return writer != std::thread::id(); }
    };

    bool HasFailed(const std::string& path)
    {
        const std::lock_guard lock(mutex);
        return failed.contains(path);
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::map<std::string, File> files;
    std::set<std::string> failed; // at the last try; what goes after them waits
    std::vector<std::string> locked;
};

Writers& AllWriters()
{
    static Writers writers;
    return writers;
}

template <class Content> Content Read(const std::string& path)
{
    AllWriters().Finish(Normal(path));
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat about { };
    if (file < 0 || fstat(file, &about) != 0) {
        Fail("Can't read", path);
    }
    if (!S_ISREG(about.st_mode)) {
        throw FileFailure("'" + path + "' is no file");
    }
    Content content;
    content.resize(static_cast<std::size_t>(about.st_size));
    std::size_t size = 0;
    while (size < content.size()) {
        const ssize_t part = read(file, content.data() + size, content.size() - size);
        if (part < 0 && errno != EINTR) {
            Fail("Can't read", path);
        }
        if (part == 0) {
            throw FileFailure("'" + path + "' became shorter while it was read");
        }
        size += static_cast<std::size_t>(std::max<ssize_t>(part, 0));
    }
    return content;
}

template <class Content> Task<Content> ReadLater(std::string path)
{
    const auto content = std::make_shared<Content>(); // outlives a task that is stopped meanwhile
    const OnThread reading([content, path] { *content = Read<Content>(path); });
    co_await reading;
    co_return std::move(*content);
}

std::string AsText(std::span<const std::uint8_t> bytes)
{
    return { reinterpret_cast<const char*>(bytes.data()), bytes.size() };
}

/// The folder's files and the folders in it, each sorted by name.
struct Entries {
    std::vector<fs::path> files, folders;

    explicit Entries(const fs::path& folder)
    {
        std::error_code error;
        for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
            if (entry->is_directory(error) && !entry->is_symlink(error)) {
                folders.push_back(entry->path());
            } else if (entry->is_regular_file(error) && !entry->path().native().ends_with(UnfinishedSuffix)) {
                files.push_back(entry->path());
            }
        }
        std::sort(files.begin(), files.end());
        std::sort(folders.begin(), folders.end());
    }
};

void AddFiles(const fs::path& folder, bool withSubfolders, std::vector<std::string>& paths)
{
    const Entries entries(folder);
    paths.insert(paths.end(), entries.files.begin(), entries.files.end());
    if (withSubfolders) {
        for (const fs::path& inner : entries.folders) {
            AddFiles(inner, true, paths);
        }
    }
}

void AddFolders(const fs::path& folder, bool withSubfolders, std::vector<std::string>& paths)
{
    for (const fs::path& inner : Entries(folder).folders) {
        paths.push_back(inner);
        if (withSubfolders) {
            AddFolders(inner, true, paths);
        }
    }
}

/// A disk that takes no changes refuses to delete also what it doesn't have.
bool IsThere(const std::string& path)
{
    std::error_code error;
    return fs::exists(fs::symlink_status(path, error));
}

} // namespace

bool FileWrite::IsOver() const
{
    return state == nullptr || state->isDone;
}

void FileWrite::End() const
{
    if (state != nullptr && state->failure) {
        state->isSeen = true;
        std::rethrow_exception(state->failure);
    }
}

void WaitFor(Run& run, std::coroutine_handle<> task, const FileWrite& wait)
{
    WaitFor(run, task, Until([wait] { return wait.IsOver(); }));
}

std::string Files::ReadText(const std::string& path)
{
    return Read<std::string>(path);
}
std::vector<std::uint8_t> Files::ReadBytes(const std::string& path)
{
    return Read<std::vector<std::uint8_t>>(path);
}
Task<std::string> Files::ReadTextLater(std::string path)
{
    return ReadLater<std::string>(std::move(path));
}
Task<std::vector<std::uint8_t>> Files::ReadBytesLater(std::string path)
{
    return ReadLater<std::vector<std::uint8_t>>(std::move(path));
}

void Files::Write(const std::string& path, std::string content)
{
    const std::string normal = Normal(path);
    FileWrite write;
    write.state = std::make_shared<FileWrite::State>();
    AllWriters().Put(normal, std::move(content), write.state);
    AllWriters().Work(normal);
    AllWriters().WaitFor(*write.state);
    write.End();
}

void Files::Write(const std::string& path, std::span<const std::uint8_t> content)
{
    Write(path, AsText(content));
}

FileWrite Files::WriteLater(const std::string& path, std::string content, const std::string& after)
{
    const std::string normal = Normal(path);
    FileWrite write;
    write.state = std::make_shared<FileWrite::State>();
    AllWriters().Put(normal, std::move(content), write.state, after.empty() ? after : Normal(after));
    ThreadPool::Run([normal] { AllWriters().Work(normal); });
    return write;
}

FileWrite Files::WriteLater(const std::string& path, std::span<const std::uint8_t> content)
{
    return WriteLater(path, AsText(content));
}

void Files::FinishWriting(const std::string& path)
{
    AllWriters().Finish(path.empty() ? path : Normal(path));
}

bool Files::Exists(const std::string& path)
{
    std::error_code error;
    return AllWriters().IsWriting(Normal(path)) || fs::is_regular_file(path, error);
}

bool Files::FolderExists(const std::string& path)
{
    AllWriters().Finish(Normal(path));
    std::error_code error;
    return fs::is_directory(path, error);
}

void Files::CreateFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    if (error) {
        throw FileFailure("Can't create the folder '" + path + "': " + error.message());
    }
}

bool Files::CanWriteIn(const std::string& folder, std::size_t size)
{
    const std::string trial = UnfinishedPath(folder + "/trial");
    const Descriptor file(open(trial.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600));
    const bool isWritten = file >= 0 && WriteAll(file, std::string(size, ' '));
    unlink(trial.c_str());
    return isWritten;
}

bool Files::Delete(const std::string& path)
{
    const bool wasOnItsWay = AllWriters().Finish(Normal(path), true);
    if (FolderExists(path)) {
        throw FileFailure("'" + path + "' is a folder");
    }
    std::error_code error;
    const bool existed = fs::remove(path, error);
    if (error && IsThere(path)) {
        throw FileFailure("Can't delete '" + path + "': " + error.message());
    }
    return existed || wasOnItsWay;
}

bool Files::DeleteFolder(const std::string& path)
{
    AllWriters().Finish(Normal(path), true);
    std::error_code error;
    const auto count = fs::remove_all(path, error);
    if (error && IsThere(path)) {
        throw FileFailure("Can't delete the folder '" + path + "': " + error.message());
    }
    return !error && count > 0;
}

void Files::Copy(const std::string& from, const std::string& to)
{
    Write(to, ReadText(from));
}

void Files::Keep(const std::string& path, const std::string& otherName)
{
    AllWriters().Finish(Normal(path));
    AllWriters().Finish(Normal(otherName), true);
    // A second name for the same content: writes replace a file and never change it in place.
    const std::string made = UnfinishedPath(otherName);
    unlink(made.c_str());
    const bool isKept = link(path.c_str(), made.c_str()) == 0 && rename(made.c_str(), otherName.c_str()) == 0;
    unlink(made.c_str()); // `rename` leaves it there when both are names of the same file
    if (!isKept) {
        Copy(path, otherName);
    }
}

void Files::RemoveUnfinished(const std::string& folder)
{
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error), end;
         !error && entry != end; entry.increment(error)) {
        const std::string path = entry->path();
        if (!path.ends_with(UnfinishedSuffix)) {
            continue;
        }
        // What is being written just now is locked.
        const Descriptor file(open(path.c_str(), O_WRONLY | O_CLOEXEC | O_NOFOLLOW));
        if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) == 0 && IsStillAt(path, file)) {
            unlink(path.c_str());
        }
    }
}

std::vector<std::string> Files::ListFiles(const std::string& folder, bool withSubfolders)
{
    AllWriters().Finish(Normal(folder));
    std::vector<std::string> paths;
    AddFiles(folder, withSubfolders, paths);
    return paths;
}

std::vector<std::string> Files::ListFolders(const std::string& folder, bool withSubfolders)
{
    AllWriters().Finish(Normal(folder));
    std::vector<std::string> paths;
    AddFolders(folder, withSubfolders, paths);
    return paths;
}

bool Files::IsInside(const std::string& path, const std::string& folder)
{
    if (path.empty() || path.find('\0') != std::string::npos) {
        return false; // the system would read the name only up to the zero
    }
    std::error_code error;
    const fs::path resolved = fs::weakly_canonical(fs::absolute(path), error);
    if (error) {
        return false;
    }
    // A link whose target is missing counts as an ordinary name above, yet points anywhere.
    for (fs::path part = resolved; !fs::exists(part, error) && part.has_relative_path(); part = part.parent_path()) {
        if (fs::is_symlink(part, error)) {
            return false;
        }
    }
    const fs::path root = fs::weakly_canonical(fs::absolute(folder), error);
    return !error && IsBelow(Normal(resolved), Normal(root));
}

void Files::LockFolder(const std::string& folder)
{
    AllWriters().Lock(Normal(folder));
}

void Files::BeginAnew()
{
    AllWriters().BeginAnew();
}

} // namespace engine
