#include "sdk/outside/Journal.h"

#include "engine/app/Log.h"
#include "engine/storage/Folders.h"
#include "engine/storage/LineFile.h"
#include "engine/types/Failure.h"

namespace Talvo {

namespace {

constexpr std::size_t KeptEntries = 1000;

}

Journal::Journal(const std::string& name)
{
    try {
        file = std::make_unique<engine::LineFile>(engine::Folders::Persistent() + "/Outside/" + name + ".jsonl");
    } catch (const engine::FileFailure& failure) {
        engine::Log::Warning(failure.what());
    }
}

Journal::~Journal() = default;

void Journal::Add(engine::Json entry)
{
    if (file != nullptr) {
        file->Write(entry.Print());
    }
    const std::lock_guard lock(mutex);
    entries.push_back(std::move(entry));
    if (entries.size() > KeptEntries) {
        entries.pop_front();
    }
}

} // namespace Talvo
