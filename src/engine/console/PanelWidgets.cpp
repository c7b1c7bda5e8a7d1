#include "engine/console/PanelWidgets.h"

#include "engine/app/App.h"
#include "engine/render/Screen.h"

#include <imgui_internal.h>
#include <imgui_stdlib.h>

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr ImU32 Background = IM_COL32(24, 27, 41, 250), Card = IM_COL32(40, 45, 66, 255),
                Raised = IM_COL32(62, 69, 99, 255), Accent = IM_COL32(255, 159, 67, 255),
                Ink = IM_COL32(242, 243, 248, 255), Quiet = IM_COL32(158, 166, 192, 255),
                Dark = IM_COL32(24, 27, 41, 255);
constexpr float Gap = 14, Side = 36, RowHeight = 132, Rounding = 24;

/// What outlives a frame.
struct WidgetState {
    ImGuiID edited = 0; // the field that is being typed into
    std::string text;
    float glide = 0; // pixels a second, after the finger has let the list go
};

} // namespace

PanelWidgets::PanelWidgets(OverlayFont& font, float unit) : font(font), unit(unit)
{
    using Pair = std::pair<ImGuiCol, ImU32>;
    for (const auto& [part, color] : { Pair { ImGuiCol_WindowBg, Background }, Pair { ImGuiCol_ChildBg, 0 },
             Pair { ImGuiCol_PopupBg, Card }, Pair { ImGuiCol_Border, 0 }, Pair { ImGuiCol_Text, Ink },
             Pair { ImGuiCol_FrameBg, Raised }, Pair { ImGuiCol_FrameBgHovered, Raised },
             Pair { ImGuiCol_FrameBgActive, Raised }, Pair { ImGuiCol_Button, Raised },
             Pair { ImGuiCol_ButtonHovered, Raised }, Pair { ImGuiCol_ButtonActive, Accent },
             Pair { ImGuiCol_Header, Accent }, Pair { ImGuiCol_HeaderHovered, Raised },
             Pair { ImGuiCol_HeaderActive, Accent }, Pair { ImGuiCol_ScrollbarBg, 0 },
             Pair { ImGuiCol_ScrollbarGrab, Raised }, Pair { ImGuiCol_TextSelectedBg, IM_COL32(255, 159, 67, 110) } }) {
        ImGui::PushStyleColor(part, color);
    }
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, { Units(Side), Units(Side) });
    ImGui::PushStyleVar(ImGuiStyleVar_WindowRounding, 0);
    ImGui::PushStyleVar(ImGuiStyleVar_PopupRounding, Units(Rounding));
    ImGui::PushStyleVar(ImGuiStyleVar_PopupBorderSize, 0);
    ImGui::PushStyleVar(ImGuiStyleVar_FrameRounding, Units(16));
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, { Units(22), Units(27) });
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing, { Units(Gap), Units(Gap) });
    ImGui::PushStyleVar(ImGuiStyleVar_ScrollbarSize, Units(10));
    ImGui::PushStyleVar(ImGuiStyleVar_ScrollbarRounding, Units(5));
    ImGui::PushStyleVar(ImGuiStyleVar_SelectableTextAlign, { 0, 0.5f });
    ImGui::GetIO().MouseDragThreshold = Units(24);
}

PanelWidgets::~PanelWidgets()
{
    ImGui::PopStyleVar(10);
    ImGui::PopStyleColor(17);
}

const char* PanelWidgets::Shown(const std::string& text)
{
    font.Need(text);
    return text.c_str();
}

bool PanelWidgets::Begin(std::string_view title)
{
    const Rect safe = Screen::SafeArea();
    const auto height = static_cast<float>(Screen::Height());
    ImGui::GetBackgroundDrawList()->AddRectFilled(
        { 0, 0 }, { static_cast<float>(Screen::Width()), height }, Background);
    ImGui::SetNextWindowPos({ safe.x, height - safe.Top() });
    ImGui::SetNextWindowSize({ safe.width, safe.height });
    const std::string name(title);
    ImGui::Begin(name.c_str(), nullptr,
        ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoScrollWithMouse);
    const ImVec2 start = ImGui::GetCursorScreenPos();
    const float size = Units(104);
    ImGui::GetWindowDrawList()->AddText(nullptr, ImGui::GetFontSize() * 1.4f,
        { start.x, start.y + (size - ImGui::GetFontSize() * 1.4f) / 2 }, Ink, Shown(name));
    const ImVec2 corner(start.x + ImGui::GetContentRegionAvail().x - size, start.y);
    ImGui::SetCursorScreenPos(corner);
    const bool isClosed = ImGui::InvisibleButton("close", { size, size });
    const ImVec2 middle(corner.x + size / 2, corner.y + size / 2);
    const float arm = Units(20);
    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddCircleFilled(middle, size / 2, ImGui::IsItemActive() ? Accent : Card, 48);
    list.AddLine({ middle.x - arm, middle.y - arm }, { middle.x + arm, middle.y + arm }, Ink, Units(7));
    list.AddLine({ middle.x - arm, middle.y + arm }, { middle.x + arm, middle.y - arm }, Ink, Units(7));
    return !isClosed;
}

void PanelWidgets::End()
{
    ImGui::End();
}

int PanelWidgets::Tabs(std::span<const std::string> names, int chosen)
{
    const float width = (ImGui::GetContentRegionAvail().x - Units(Gap) * static_cast<float>(names.size() - 1))
        / static_cast<float>(names.size());
    for (int i = 0; i < static_cast<int>(names.size()); ++i) {
        if (i > 0) {
            ImGui::SameLine();
        }
        const bool isChosen = i == chosen;
        ImGui::PushStyleColor(ImGuiCol_Button, isChosen ? Accent : Card);
        ImGui::PushStyleColor(ImGuiCol_ButtonHovered, isChosen ? Accent : Card);
        ImGui::PushStyleColor(ImGuiCol_Text, isChosen ? Dark : Quiet);
        if (ImGui::Button(Shown(names[i]), { width, Units(100) })) {
            chosen = i;
        }
        ImGui::PopStyleColor(3);
    }
    return chosen;
}

void PanelWidgets::BeginList(const char* name)
{
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, { 0, 0 });
    ImGui::BeginChild(name, { 0, 0 });
    ImGui::PopStyleVar();
    ScrollByFinger();
}

void PanelWidgets::EndList()
{
    ImGui::EndChild();
}

void PanelWidgets::ScrollByFinger()
{
    const ImGuiIO& io = ImGui::GetIO();
    float& glide = PerRun<WidgetState>().glide;
    const bool isHere = ImGui::IsWindowHovered(ImGuiHoveredFlags_AllowWhenBlockedByActiveItem);
    if (isHere && ImGui::IsMouseDragging(0)) {
        ImGui::ClearActiveID(); // what the finger pressed is not meant any more
        ImGui::SetScrollY(ImGui::GetScrollY() - io.MouseDelta.y);
        glide = glide * 0.6f - io.MouseDelta.y / io.DeltaTime * 0.4f;
    } else if (io.MouseDown[0]) {
        glide = 0;
    } else if (std::abs(glide) > Units(30)) {
        ImGui::SetScrollY(ImGui::GetScrollY() + glide * io.DeltaTime);
        glide *= std::exp(-4 * io.DeltaTime);
    }
}

bool PanelWidgets::Section(const std::string& name, bool isOpenAtFirst)
{
    ImGuiStorage& storage = *ImGui::GetStateStorage();
    const ImGuiID id = ImGui::GetID(name.c_str());
    bool isOpen = storage.GetBool(id, isOpenAtFirst);
    const ImVec2 start = ImGui::GetCursorScreenPos();
    const ImVec2 size(ImGui::GetContentRegionAvail().x, Units(104));
    if (ImGui::InvisibleButton(name.c_str(), size)) {
        isOpen = !isOpen;
        storage.SetBool(id, isOpen);
    }
    ImDrawList& list = *ImGui::GetWindowDrawList();
    if (!isOpen) {
        list.AddRectFilled(start, { start.x + size.x, start.y + size.y }, Card, Units(Rounding));
    }
    const float middle = start.y + size.y / 2;
    list.AddText({ start.x + Units(72), middle - ImGui::GetFontSize() / 2 }, Accent, Shown(name));
    const ImVec2 tip(start.x + Units(36), middle);
    const float arm = Units(13);
    if (isOpen) {
        list.AddTriangleFilled(
            { tip.x - arm, tip.y - arm / 2 }, { tip.x + arm, tip.y - arm / 2 }, { tip.x, tip.y + arm }, Accent);
    } else {
        list.AddTriangleFilled(
            { tip.x - arm / 2, tip.y - arm }, { tip.x - arm / 2, tip.y + arm }, { tip.x + arm, tip.y }, Accent);
    }
    return isOpen;
}

PanelWidgets::Row PanelWidgets::BeginRow(const std::string& label, float controlWidth)
{
    const ImVec2 start = ImGui::GetCursorScreenPos();
    const float width = ImGui::GetContentRegionAvail().x, padding = Units(30);
    const float labelWidth = width - controlWidth - padding * (controlWidth > 0 ? 3 : 2);
    const ImVec2 textSize = ImGui::CalcTextSize(Shown(label), nullptr, false, labelWidth);
    const Row row { start, width, std::max(Units(RowHeight), textSize.y + padding * 2) };
    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(start, { start.x + width, start.y + row.height }, Card, Units(Rounding));
    list.AddText(nullptr, 0, { start.x + padding, start.y + (row.height - textSize.y) / 2 }, Ink, label.c_str(),
        nullptr, labelWidth);
    ImGui::PushID(label.c_str());
    ImGui::SetCursorScreenPos(
        { start.x + width - controlWidth - padding, start.y + (row.height - ImGui::GetFrameHeight()) / 2 });
    return row;
}

void PanelWidgets::EndRow(const Row& row)
{
    ImGui::PopID();
    ImGui::SetCursorScreenPos(row.start);
    ImGui::Dummy({ row.width, row.height });
}

int PanelWidgets::Text(const std::string& label, const std::string& value, std::span<const std::string> buttons)
{
    const ImVec2 start = ImGui::GetCursorScreenPos();
    const float width = ImGui::GetContentRegionAvail().x, padding = Units(30), gap = Units(Gap);
    float buttonsWidth = 0;
    for (const std::string& button : buttons) {
        buttonsWidth += ImGui::CalcTextSize(Shown(button)).x + ImGui::GetStyle().FramePadding.x * 2 + gap;
    }
    const float wrap = width - padding * 2 - buttonsWidth;
    const auto heightOf = [&](const std::string& text) {
        return text.empty() ? 0 : ImGui::CalcTextSize(Shown(text), nullptr, false, wrap).y;
    };
    const float labelHeight = heightOf(label), valueHeight = heightOf(value);
    const float height = std::max(Units(RowHeight), labelHeight + valueHeight + padding * 1.4f);
    const float top = start.y + (height - labelHeight - valueHeight) / 2;
    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(start, { start.x + width, start.y + height }, Card, Units(Rounding));
    list.AddText(nullptr, 0, { start.x + padding, top }, Ink, label.c_str(), nullptr, wrap);
    list.AddText(nullptr, 0, { start.x + padding, top + labelHeight }, Quiet, value.c_str(), nullptr, wrap);

    int pressed = -1;
    ImGui::PushID(label.c_str());
    ImGui::SetCursorScreenPos(
        { start.x + width - padding - buttonsWidth + gap, start.y + (height - ImGui::GetFrameHeight()) / 2 });
    for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
        if (ImGui::Button(buttons[i].c_str())) {
            pressed = i;
        }
        ImGui::SameLine();
    }
    EndRow({ start, width, height });
    return pressed;
}

void PanelWidgets::Line(const std::string& text, ImU32 color)
{
    ImGui::PushStyleColor(ImGuiCol_Text, color);
    ImGui::SetWindowFontScale(0.8f);
    ImGui::PushTextWrapPos(0);
    ImGui::TextUnformatted(Shown(text));
    ImGui::PopTextWrapPos();
    ImGui::SetWindowFontScale(1);
    ImGui::PopStyleColor();
}

bool PanelWidgets::Switch(const std::string& label, bool& value)
{
    const float width = Units(116), height = Units(64);
    const Row row = BeginRow(label, width);
    ImGui::SetCursorScreenPos(row.start);
    const bool isPressed = ImGui::InvisibleButton("switch", { row.width, row.height }); // the whole row
    value ^= isPressed;
    const ImVec2 corner(row.start.x + row.width - width - Units(30), row.start.y + (row.height - height) / 2);
    ImDrawList& list = *ImGui::GetWindowDrawList();
    list.AddRectFilled(corner, { corner.x + width, corner.y + height }, value ? Accent : Raised, height / 2);
    const float knob = value ? corner.x + width - height / 2 : corner.x + height / 2;
    list.AddCircleFilled({ knob, corner.y + height / 2 }, height / 2 - Units(7), value ? Ink : Quiet, 32);
    EndRow(row);
    return isPressed;
}

bool PanelWidgets::Field(std::string& value, float width, int flags)
{
    WidgetState& state = PerRun<WidgetState>();
    const ImGuiID id = ImGui::GetID("##field");
    const bool isEdited = state.edited == id;
    std::string& text = isEdited ? state.text : value;
    font.Need(text);
    ImGui::SetNextItemWidth(width);
    ImGui::InputText("##field", &text, flags | ImGuiInputTextFlags_AutoSelectAll);
    if (ImGui::IsItemActivated()) {
        state.edited = id;
        state.text = text;
    } else if (isEdited && !ImGui::IsItemActive()) {
        state.edited = 0;
        value = state.text;
        return ImGui::IsItemDeactivatedAfterEdit();
    }
    return false;
}

bool PanelWidgets::Number(const std::string& label, std::string& value, int& steps)
{
    const float button = ImGui::GetFrameHeight(), field = Units(290);
    const Row row = BeginRow(label, field + (button + Units(Gap)) * 2);
    steps = ImGui::Button("-", { button, button }) ? -1 : 0;
    ImGui::SameLine();
    const bool isChanged = Field(value, field, ImGuiInputTextFlags_CharsScientific);
    ImGui::SameLine();
    steps += ImGui::Button("+", { button, button }) ? 1 : 0;
    EndRow(row);
    return isChanged;
}

bool PanelWidgets::TextField(const std::string& label, std::string& value)
{
    const float width = Units(440);
    const Row row = BeginRow(label, width);
    const bool isChanged = Field(value, width, 0);
    EndRow(row);
    return isChanged;
}

bool PanelWidgets::Choice(
    const std::string& label, std::span<const std::pair<std::string, std::int64_t>> members, std::int64_t& value)
{
    const float width = Units(440);
    const Row row = BeginRow(label, width);
    const auto chosen =
        std::find_if(members.begin(), members.end(), [&](const auto& member) { return member.second == value; });
    const std::string name = chosen == members.end() ? std::to_string(value) : chosen->first;
    bool isChanged = false;
    ImGui::SetNextItemWidth(width);
    if (ImGui::BeginCombo("##choice", name.c_str(), ImGuiComboFlags_HeightLarge)) {
        for (const auto& [member, number] : members) {
            ImGui::PushStyleColor(ImGuiCol_Text, number == value ? Dark : Ink);
            if (ImGui::Selectable(member.c_str(), number == value, 0, { 0, Units(92) })) {
                value = number;
                isChanged = true;
            }
            ImGui::PopStyleColor();
        }
        ImGui::EndCombo();
    }
    EndRow(row);
    return isChanged;
}

bool PanelWidgets::Button(const std::string& label)
{
    return ImGui::Button(Shown(label), { ImGui::GetContentRegionAvail().x, Units(RowHeight) });
}

bool PanelWidgets::Keypad(const std::string& prompt, std::string& digits, std::size_t length)
{
    const float key = Units(220), gap = Units(30), width = key * 3 + gap * 2;
    const float left = (ImGui::GetWindowWidth() - width) / 2;
    const ImVec2 start = ImGui::GetCursorScreenPos();
    ImDrawList& list = *ImGui::GetWindowDrawList();
    const float middle = ImGui::GetWindowPos().x + ImGui::GetWindowWidth() / 2;
    list.AddText({ middle - ImGui::CalcTextSize(Shown(prompt)).x / 2, start.y + Units(160) }, Ink, prompt.c_str());
    for (std::size_t i = 0; i < length; ++i) {
        const float x = middle + (static_cast<float>(i) - static_cast<float>(length - 1) / 2) * Units(60);
        list.AddCircleFilled({ x, start.y + Units(290) }, Units(16), i < digits.size() ? Accent : Raised, 24);
    }
    bool isAdded = false;
    ImGui::PushStyleVar(ImGuiStyleVar_FrameRounding, key / 2);
    for (int i = 0; i < 12; ++i) {
        constexpr const char* Names[] = { "1", "2", "3", "4", "5", "6", "7", "8", "9", "", "0", "<" };
        ImGui::SetCursorPos({ left + static_cast<float>(i % 3) * (key + gap),
            start.y - ImGui::GetWindowPos().y + Units(400) + static_cast<float>(i / 3) * (key + gap) });
        if (i == 9 || !ImGui::Button(Names[i], { key, key })) {
            continue;
        }
        if (i == 11 && !digits.empty()) {
            digits.pop_back();
        } else if (i != 11) {
            digits += Names[i];
            isAdded = true;
        }
    }
    ImGui::PopStyleVar();
    for (const ImWchar letter : ImGui::GetIO().InputQueueCharacters) {
        if (letter >= '0' && letter <= '9') {
            digits += static_cast<char>(letter);
            isAdded = true;
        }
    }
    return isAdded;
}

} // namespace engine
