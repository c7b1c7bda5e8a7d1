#include "engine/console/OptionsPanel.h"

#include "engine/app/App.h"
#include "engine/console/ConsoleState.h"
#include "engine/console/OptionsConsole.h"
#include "engine/console/PanelWidgets.h"
#include "engine/types/Failure.h"
#include "engine/types/ValueType.h"

#include <algorithm>

namespace engine {

namespace {

constexpr ImU32 FailureColor = IM_COL32(255, 120, 110, 255);

struct PanelState {
    std::string digits;
    bool wasWrong = false;
};

/// Sets a number within its limits. Whole numbers stay whole: a double does not hold all of them.
template <class Number> void SetNumber(ConsoleOption& option, Number number)
{
    const Field& field = *option.field;
    if (field.minimum != field.maximum) {
        number = std::clamp(number, static_cast<Number>(field.minimum), static_cast<Number>(field.maximum));
    }
    option.Set(Json(number));
}

/// These say whether the developer has changed or pressed the option.

bool ShowNumber(PanelWidgets& widgets, ConsoleOption& option)
{
    std::string text = option.value.Print();
    int steps = 0;
    const bool isTyped = widgets.Number(option.label, text, steps);
    if (!isTyped && steps == 0) {
        return false;
    }
    const Json number = isTyped ? Json(text) : option.value;
    const double by = steps * (option.field->step == 0 ? 1 : option.field->step);
    if (option.field->type->GetKind() == ValueType::Kind::Integer) {
        SetNumber(option, number.ToInteger() + static_cast<std::int64_t>(by));
    } else {
        SetNumber(option, number.ToNumber() + by);
    }
    return true;
}

bool ShowField(PanelWidgets& widgets, ConsoleOption& option)
{
    using Kind = ValueType::Kind;
    const Kind kind = option.field->readOnly || option.value.IsNull() ? Kind::Other : option.field->type->GetKind();
    if (kind == Kind::Bool) {
        bool value = option.value.ToBool();
        if (widgets.Switch(option.label, value)) {
            option.Set(Json(value));
            return true;
        }
    } else if (kind == Kind::Integer || kind == Kind::Number) {
        return ShowNumber(widgets, option);
    } else if (kind == Kind::Text) {
        std::string value = option.value.ToText();
        if (widgets.TextField(option.label, value)) {
            option.Set(Json(value));
            return true;
        }
    } else if (kind == Kind::Enum) {
        std::int64_t value = option.value.ToInteger();
        if (widgets.Choice(option.label, option.field->type->EnumMembers(), value)) {
            option.Set(Json(value));
            return true;
        }
    } else {
        widgets.Text(option.label, option.value.IsText() ? option.value.ToText() : option.value.Print());
    }
    return false;
}

bool ShowOption(PanelWidgets& widgets, ConsoleOption& option)
{
    if (option.field != nullptr) {
        return ShowField(widgets, option);
    }
    if (widgets.Button(option.label)) {
        option.operation->call(option.part);
        return true;
    }
    return false;
}

/// What went wrong with an option stands above the list until the next one is touched.
bool TryOption(PanelWidgets& widgets, ConsoleState& state, ConsoleOption& option)
{
    bool isTouched = true;
    const bool isFine = App::Guard([&] {
        try {
            isTouched = ShowOption(widgets, option);
        } catch (...) {
            state.failure = option.label + ": " + DescribeFailure(std::current_exception());
            throw;
        }
    });
    if (isFine && isTouched) {
        state.failure.clear();
    }
    return isTouched;
}

void ShowOptions(PanelWidgets& widgets, ConsoleState& state)
{
    constexpr std::size_t FewOptions = 16;
    if (!state.failure.empty()) {
        widgets.Line(state.failure, FailureColor);
    }
    widgets.BeginList("options");
    std::string category;
    bool isOpen = true, isTouched = false;
    for (std::size_t i = 0; i < state.options.size(); ++i) {
        ConsoleOption& option = *state.options[i];
        if (i == 0 || option.category != category) {
            category = option.category;
            isOpen = category.empty() || widgets.Section(category, state.options.size() <= FewOptions);
        }
        if (isOpen) {
            ImGui::PushID(static_cast<int>(i));
            isTouched |= TryOption(widgets, state, option);
            ImGui::PopID();
        }
    }
    widgets.EndList();
    if (isTouched) {
        state.RefreshOptions(); // one option may change what others show
    }
}

void ShowLog(PanelWidgets& widgets, const ConsoleState& state)
{
    widgets.BeginList("log");
    for (const LogLine& line : state.log->Lines()) {
        const ImU32 color = line.kind == LogKind::Log ? IM_COL32(200, 205, 222, 255)
            : line.kind == LogKind::Warning           ? IM_COL32(255, 205, 110, 255)
                                                      : FailureColor;
        widgets.Line(line.text, color);
    }
    if (ImGui::IsWindowAppearing()) {
        ImGui::SetScrollHereY(1);
    }
    widgets.EndList();
}

void AskForCode(PanelWidgets& widgets, ConsoleState& state)
{
    PanelState& panel = PerRun<PanelState>();
    const std::string prompt = panel.wasWrong ? "That was not the code" : "Enter the code";
    if (!widgets.Keypad(prompt, panel.digits, state.entryCode.size())) {
        return;
    }
    panel.wasWrong = false;
    if (panel.digits.size() >= state.entryCode.size()) {
        panel.wasWrong = panel.digits != state.entryCode;
        panel.digits.clear();
        if (!panel.wasWrong) {
            state.TellEntered();
        }
    }
}

} // namespace

void OptionsPanel::Build(OverlayFont& font, float unit)
{
    ConsoleState& state = PerRun<ConsoleState>();
    PanelWidgets widgets(font, unit);
    if (!widgets.Begin("Options")) {
        OptionsConsole::Hide();
    }
    if (state.isLocked) {
        AskForCode(widgets, state);
    } else {
        const std::string tabs[] = { "Options", "Log" };
        state.showsOptions = widgets.Tabs(tabs, state.showsOptions ? 0 : 1) == 0;
        state.showsOptions ? ShowOptions(widgets, state) : ShowLog(widgets, state);
    }
    widgets.End();
}

} // namespace engine
