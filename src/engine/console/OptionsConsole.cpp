#include "engine/console/OptionsConsole.h"

#include "engine/app/App.h"
#include "engine/console/ConsoleState.h"
#include "engine/types/Failure.h"
#include "engine/types/ValueType.h"

#include <algorithm>

namespace engine {

void ConsoleOption::Refresh()
{
    if (field != nullptr) {
        const auto variable = field->type->MakeVariable();
        field->Get(part, variable.get());
        value = field->type->Write(variable.get(), {});
    }
}

void ConsoleOption::Set(const Json& data)
{
    if (field->readOnly) {
        throw InvalidOperation("The option '" + name + "' can only be read");
    }
    const auto variable = field->type->MakeVariable();
    field->Get(part, variable.get());
    field->type->Read(variable.get(), data, {});
    field->Set(part, variable.get());
    Refresh();
}

void ConsoleState::RefreshOptions()
{
    for (const auto& option : options) {
        App::Guard([&] { option->Refresh(); });
    }
}

void ConsoleState::TellEntered()
{
    isLocked = false;
    App::Guard([tell = std::exchange(entered, {})] { tell(); });
}

ConsoleLog::ConsoleLog()
{
    listener = Log::AddListener([this](const LogLine& line) {
        constexpr std::size_t Most = 300;
        const std::lock_guard lock(mutex);
        lines.push_back(line);
        if (lines.size() > Most) {
            lines.pop_front();
        }
    });
}

ConsoleLog::~ConsoleLog()
{
    Log::RemoveListener(listener);
}

std::vector<LogLine> ConsoleLog::Lines() const
{
    const std::lock_guard lock(mutex);
    return { lines.begin(), lines.end() };
}

namespace {

ConsoleState& State()
{
    return PerRun<ConsoleState>();
}

ConsoleOption& Find(std::string_view name)
{
    for (const auto& option : State().options) {
        if (option->name == name) {
            return *option;
        }
    }
    throw KeyNotFound("There is no option '" + std::string(name) + "'");
}

/// Categories stay in the order in which they first appeared; what has none comes last.
void Sort(std::vector<std::unique_ptr<ConsoleOption>>& options)
{
    std::vector<std::string> categories;
    for (const auto& option : options) {
        if (std::find(categories.begin(), categories.end(), option->category) == categories.end()) {
            categories.push_back(option->category);
        }
    }
    const auto key = [&](const std::unique_ptr<ConsoleOption>& option) {
        const auto category = std::find(categories.begin(), categories.end(), option->category);
        return std::tuple(option->category.empty(), category, option->sort, option->place);
    };
    std::stable_sort(options.begin(), options.end(), [&](const auto& a, const auto& b) { return key(a) < key(b); });
}

template <class Member> std::unique_ptr<ConsoleOption> Describe(const Member& member, void* part)
{
    auto option = std::make_unique<ConsoleOption>();
    option->name = member.name;
    option->category = member.category;
    option->label = member.label.empty() ? member.name : member.label;
    option->sort = member.sort;
    option->place = member.place;
    option->part = part;
    return option;
}

void SetVisible(bool isVisible)
{
    ConsoleState& state = State();
    if (state.isVisible != isVisible) {
        state.isVisible = isVisible;
        state.visibilityChanged(isVisible);
    }
}

} // namespace

void OptionsConsole::Initialise(std::string entryCode)
{
    if (std::any_of(entryCode.begin(), entryCode.end(), [](char c) { return c < '0' || c > '9'; })) {
        throw ArgumentFailure("The entry code consists of digits", "entryCode");
    }
    State().entryCode = std::move(entryCode);
    if (State().log == nullptr) {
        State().log = std::make_unique<ConsoleLog>();
    }
}

void OptionsConsole::Add(std::shared_ptr<void> options, const TypeInfo& type)
{
    std::vector<std::unique_ptr<ConsoleOption>> added;
    type.VisitFields(options.get(), [&](const Field& field, void* part) {
        added.push_back(Describe(field, part));
        added.back()->field = &field;
    });
    type.VisitOperations(options.get(), [&](const Operation& operation, void* part) {
        added.push_back(Describe(operation, part));
        added.back()->operation = &operation;
    });
    std::stable_sort(added.begin(), added.end(), [](const auto& a, const auto& b) { return a->place < b->place; });
    auto& all = State().options;
    for (auto& option : added) {
        option->owner = options;
        option->place = static_cast<int>(all.size()); // several objects may share a category
        all.push_back(std::move(option));
    }
    Sort(all);
}

void OptionsConsole::Show(Action entered)
{
    ConsoleState& state = State();
    if (state.log == nullptr) {
        throw InvalidOperation("The options console is not initialised");
    }
    if (state.entryCode.empty() && App::Current().Options().hasWindow) {
        Log::Warning("The options console stays closed: it has no entry code");
        return;
    }
    state.RefreshOptions();
    if (!state.isVisible) {
        state.isLocked = !state.entryCode.empty();
        state.failure.clear();
    }
    state.entered = std::move(entered);
    SetVisible(true);
    if (!state.isLocked) {
        state.TellEntered();
    }
}

void OptionsConsole::ShowOptions()
{
    State().showsOptions = true;
    Show();
}

void OptionsConsole::Hide()
{
    SetVisible(false);
}

bool OptionsConsole::IsVisible()
{
    return State().isVisible;
}

Event<bool>& OptionsConsole::VisibilityChanged()
{
    return State().visibilityChanged;
}

void OptionsConsole::Announce(std::string_view name)
{
    for (const auto& option : State().options) {
        if (option->name == name) {
            option->Refresh();
        }
    }
}

void OptionsConsole::Call(std::string_view name, const Json& value)
{
    ConsoleOption& option = Find(name);
    if (option.operation != nullptr) {
        option.operation->call(option.part);
    } else {
        option.Set(value);
    }
}

Json OptionsConsole::Read(std::string_view name)
{
    ConsoleOption& option = Find(name);
    option.Refresh();
    return option.value;
}

} // namespace engine
