#include "sdk/outside/StandIn.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/types/Format.h"

#include <random>

namespace Talvo {

namespace {

engine::Task<> WaitAndAnswer(double seconds, std::function<void()> answer)
{
    co_await engine::Frames(1);
    const double due = engine::Clock::UnscaledTime() + seconds;
    co_await engine::Until([due] { return engine::Clock::UnscaledTime() >= due; });
    answer();
}

} // namespace

std::string OutsidePath(const std::string& fileName)
{
    return engine::Folders::Persistent() + "/Outside/" + fileName;
}

void AnswerAfter(double seconds, std::function<void()> answer)
{
    engine::Start(WaitAndAnswer(seconds, std::move(answer)));
}

std::string MakeOutsideId()
{
    std::random_device chance;
    std::string id;
    for (int i = 0; i < 4; ++i) {
        id += engine::Format("{:08x}", static_cast<std::uint32_t>(chance()));
    }
    return id;
}

engine::Json ToJson(const EventData& data)
{
    engine::Json members = engine::Json::Object();
    for (const auto& [key, value] : data) {
        members.Set(key, std::visit([](const auto& held) { return engine::Json(held); }, value));
    }
    return members;
}

void StandInSettings::Describe(engine::Type<StandInSettings>& type)
{
    type.Field("answerSeconds", &StandInSettings::answerSeconds);
    type.Field("isRefusing", &StandInSettings::isRefusing);
    type.Field("isSilent", &StandInSettings::isSilent);
}

void StandInSettings::AnswerLater(std::function<void()> answer) const
{
    if (!isSilent) {
        AnswerAfter(answerSeconds, std::move(answer));
    }
}

void ReadOutside(const std::string& fileName, const engine::ValueType& type, void* value)
{
    const std::string path = OutsidePath(fileName);
    try {
        if (engine::Files::Exists(path)) {
            const engine::JsonContext context { engine::JsonFlavour::Record, nullptr };
            const engine::Json data = engine::Json::Parse(engine::Files::ReadText(path));
            type.Read(type.MakeVariable().get(), data, context); // half of a damaged one would be worse than none
            type.Read(value, data, context);
        }
    } catch (const engine::Failure& failure) {
        engine::Log::Warning(path + ": " + failure.what());
        engine::App::Guard([&] { engine::Files::Keep(path, path + ".bad"); }); // the next save replaces it
    }
}

void KeepOutside(const std::string& fileName, std::string text)
{
    if (engine::Folders::IsLasting()) {
        engine::Files::WriteLater(OutsidePath(fileName), std::move(text));
    }
}

} // namespace Talvo
