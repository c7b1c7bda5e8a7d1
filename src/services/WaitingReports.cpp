#include "services/WaitingReports.h"

#include "engine/json/Json.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/LineFile.h"
#include "engine/types/Failure.h"

#include <sstream>
#include <utility>

namespace vistoro {

using engine::Json;

namespace {

std::string Path()
{
    return engine::Folders::Persistent() + "/WaitingReports.jsonl";
}

} // namespace

WaitingReports::WaitingReports()
{
    std::istringstream lines;
    try {
        if (engine::Files::Exists(Path())) {
            lines.str(engine::Files::ReadText(Path()));
        }
    } catch (const engine::FileFailure&) {
        // No report about it, which would have to wait in this same file.
    }
    for (std::string line; std::getline(lines, line);) {
        try {
            const Json record = Json::Parse(line);
            records.push_back({ record["failure"].ToText(), record["log"].ToText() });
        } catch (const engine::FormatFailure&) {
            // cut off when the program died
        }
    }
}

WaitingReports::~WaitingReports() = default;

void WaitingReports::Add(RecordException record)
{
    try {
        if (file == nullptr) {
            file = std::make_unique<engine::LineFile>(Path());
        }
        file->Write(Json(Json::Members { { "failure", record.failure }, { "log", record.log } }).Print());
    } catch (const engine::FileFailure&) {
        // Then it is only in memory.
    }
    records.push_back(std::move(record));
}

std::vector<WaitingReports::RecordException> WaitingReports::TakeAll()
{
    file.reset();
    try {
        engine::Files::Delete(Path());
    } catch (const engine::FileFailure&) {
        // Then the next start reports them once more.
    }
    return std::exchange(records, {});
}

} // namespace vistoro
