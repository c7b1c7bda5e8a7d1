#include "engine/console/Overlay.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/console/InfoPages.h"
#include "engine/console/OptionsConsole.h"
#include "engine/console/OptionsPanel.h"
#include "engine/console/OverlayFont.h"
#include "engine/device/PhoneServices.h"
#include "engine/input/TextEntry.h"
#include "engine/input/TouchFeed.h"
#include "engine/input/TypedInput.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"

#include <SDL.h>
#include <imgui.h>

#include <algorithm>
#include <deque>

namespace engine {

namespace {

constexpr float LetterHeight = 44; // in units

struct TextLine {
    std::string text;
    Rect area;
    float size = 0;
    Color color;
};

/// What the library calls each key.
constexpr std::pair<Key, ImGuiKey> KeyNames[] = { { Key::Enter, ImGuiKey_Enter },
    { Key::Backspace, ImGuiKey_Backspace }, { Key::Delete, ImGuiKey_Delete }, { Key::Left, ImGuiKey_LeftArrow },
    { Key::Right, ImGuiKey_RightArrow }, { Key::Up, ImGuiKey_UpArrow }, { Key::Down, ImGuiKey_DownArrow },
    { Key::Home, ImGuiKey_Home }, { Key::End, ImGuiKey_End }, { Key::Tab, ImGuiKey_Tab },
    { Key::Space, ImGuiKey_Space }, { Key::A, ImGuiKey_A }, { Key::C, ImGuiKey_C }, { Key::V, ImGuiKey_V },
    { Key::X, ImGuiKey_X }, { Key::Z, ImGuiKey_Z } };

/// The library with its font. Made when something is to be seen for the first time.
class Library {
public:
    Library() : context(ImGui::CreateContext())
    {
        ImGuiIO& io = ImGui::GetIO();
        io.IniFilename = nullptr;
        io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
        io.SetClipboardTextFn = [](void*, const char* text) { Clipboard::Set(text); };
        io.GetClipboardTextFn = [](void*) {
            static std::string text;
            text = Clipboard::Get();
            return text.c_str();
        };
    }
    ~Library() { ImGui::DestroyContext(context); }
    Library(const Library&) = delete;
    Library& operator=(const Library&) = delete;

    OverlayFont font;

private:
    ImGuiContext* context;
};

struct OverlayState {
    std::vector<TextLine> lines;
    bool isOpen = false; // a panel was there when the frame began
    bool ownsTouches = false; // no finger from before it opened is left
    std::deque<KeyPress> keys; // one a frame, since the library only sees what is down
    std::string typed;
    bool drawsPanels = false;
    bool takesText = false;
    std::unique_ptr<Library> library;
};

bool IsPanelOpen()
{
    return OptionsConsole::IsVisible() || InfoPages::IsVisible();
}

Library& GetLibrary(OverlayState& state)
{
    if (state.library == nullptr) {
        state.library = std::make_unique<Library>();
    }
    return *state.library;
}

/// Units of a screen that is 1080 wide, like those of the game's interface.
float Unit()
{
    return static_cast<float>(Screen::Width()) / 1080;
}

void TakeTouches(OverlayState& state)
{
    // The game hears of the end of every finger that it knows of.
    const std::vector<Touch>& touches = Touches::All();
    if (!state.ownsTouches
        && !std::all_of(touches.begin(), touches.end(), [](const Touch& touch) { return touch.isNew; })) {
        Touches::ReleaseAll();
        return;
    }
    state.ownsTouches = true;
    if (state.library != nullptr) {
        ImGuiIO& io = ImGui::GetIO();
        const Vector2 pointer = Touches::PointerPosition();
        io.MousePos = { pointer.x, static_cast<float>(Screen::Height()) - pointer.y };
        // A tap between two frames is down in this one and up in the next.
        io.MouseDown[0] = Touches::IsPointerDown() || Touches::PointerWentDown();
        io.MouseWheel += TouchFeed::TakeTurn().lines;
    }
    TouchFeed::Withhold();
}

void TakeTyped(OverlayState& state)
{
    for (auto& typed : TypedInput::Take()) {
        const auto* press = std::get_if<KeyPress>(&typed);
        if (press != nullptr && press->key == Key::Back) {
            OptionsConsole::Hide();
            InfoPages::Hide();
        } else if (press != nullptr) {
            state.keys.push_back(*press);
        } else {
            state.typed += std::get<std::string>(typed);
        }
    }
}

void PassKeys(OverlayState& state)
{
    ImGuiIO& io = ImGui::GetIO();
    KeyPress press;
    if (!state.keys.empty()) {
        press = state.keys.front();
        state.keys.pop_front();
    }
#if IMGUI_VERSION_NUM < 18700 // it sees what is down
    const auto set = [&](ImGuiKey name, bool isDown) {
        io.KeyMap[name] = name;
        io.KeysDown[name] = isDown;
    };
    io.KeyCtrl = press.control;
    io.KeyShift = press.shift;
#else // it hears of changes
    io.ConfigInputTrickleEventQueue = false; // or a text that comes in one frame with Enter would be lost
    const auto set = [&](ImGuiKey name, bool isDown) { io.AddKeyEvent(name, isDown); };
    set(ImGuiMod_Ctrl, press.control);
    set(ImGuiMod_Shift, press.shift);
#endif
    for (const auto& [key, name] : KeyNames) {
        set(name, key == press.key);
    }
    io.AddInputCharactersUTF8(state.typed.c_str());
    GetLibrary(state).font.Need(state.typed);
    state.typed.clear();
}

/// Composing of characters, and the keyboard of devices that show one.
void FollowTextEntry(OverlayState& state, bool isWanted)
{
    if (state.takesText != isWanted) {
        state.takesText = isWanted;
        isWanted ? SDL_StartTextInput() : SDL_StopTextInput();
    }
}

void DrawList(const ImDrawList& list, const Ref<Texture>& texture)
{
    const auto height = static_cast<float>(Screen::Height());
    std::vector<Vertex> corners;
    corners.reserve(list.VtxBuffer.Size);
    for (const ImDrawVert& from : list.VtxBuffer) {
        const auto part = [&](int shift) { return static_cast<std::uint8_t>(from.col >> shift); };
        corners.push_back({ from.pos.x, height - from.pos.y, part(IM_COL32_R_SHIFT), part(IM_COL32_G_SHIFT),
            part(IM_COL32_B_SHIFT), part(IM_COL32_A_SHIFT), from.uv.x, from.uv.y });
    }
    std::vector<int> indices;
    for (const ImDrawCmd& command : list.CmdBuffer) {
        if (command.ElemCount == 0) {
            continue;
        }
        // Only the corners that this command uses.
        const std::span all(list.IdxBuffer.Data + command.IdxOffset, command.ElemCount);
        const auto [lowest, highest] = std::minmax_element(all.begin(), all.end());
        indices.clear();
        for (const ImDrawIdx index : all) {
            indices.push_back(index - *lowest);
        }
        const ImVec4& clip = command.ClipRect;
        Painter::SetClip(Clip { { clip.x, height - clip.w, clip.z - clip.x, clip.w - clip.y }, {} });
        Painter::Triangles(
            texture, std::span(corners).subspan(command.VtxOffset + *lowest, *highest - *lowest + 1U), indices);
    }
    Painter::SetClip({});
}

void DrawLines(OverlayState& state)
{
    ImDrawList list(ImGui::GetDrawListSharedData());
    list._ResetForNewFrame();
    list.PushTextureID(ImGui::GetIO().Fonts->TexID);
    list.PushClipRect({ 0, 0 }, { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) });
    for (const TextLine& line : state.lines) {
        const Color& color = line.color;
        const ImVec4 clip(line.area.x, line.area.y, line.area.Right(), line.area.Top());
        list.AddText(ImGui::GetIO().Fonts->Fonts[0], line.size, { line.area.x, line.area.y },
            ImGui::ColorConvertFloat4ToU32({ color.r, color.g, color.b, color.a }), line.text.c_str(), nullptr, 0,
            &clip);
    }
    DrawList(list, state.library->font.GetTexture());
}

} // namespace

void Overlay::ShowText(std::string text, const Rect& area, float size, const Color& color)
{
    PerRun<OverlayState>().lines.push_back({ std::move(text), area, size, color });
}

void Overlay::TakeInput()
{
    OverlayState& state = PerRun<OverlayState>();
    if (!App::Current().Options().draws) {
        state.lines.clear();
    }
    const bool wasOpen = std::exchange(state.isOpen, IsPanelOpen());
    if (!state.isOpen) {
        return;
    }
    if (!wasOpen) {
        TextEntry::End();
        state.ownsTouches = false;
    }
    TakeTouches(state);
    TakeTyped(state);
}

void Overlay::Run()
{
    OverlayState& state = PerRun<OverlayState>();
    state.drawsPanels = state.isOpen && App::Current().Options().draws;
    if (!state.drawsPanels) {
        return;
    }
    OverlayFont& font = GetLibrary(state).font;
    ImGuiIO& io = ImGui::GetIO();
    font.Update(*io.Fonts, LetterHeight * Unit());
    io.DisplaySize = { static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()) };
    io.DeltaTime = std::max(Clock::UnscaledStep(), 0.0001f);
    PassKeys(state);
    ImGui::NewFrame();
    if (OptionsConsole::IsVisible()) {
        OptionsPanel::Build(font, Unit());
    }
    if (InfoPages::IsVisible()) {
        InfoPages::Build(font, Unit());
    }
    ImGui::Render();
    FollowTextEntry(state, io.WantTextInput && IsPanelOpen());
}

void Overlay::Draw()
{
    OverlayState& state = PerRun<OverlayState>();
    if (!state.lines.empty()) {
        Library& library = GetLibrary(state);
        for (const TextLine& line : state.lines) {
            library.font.Need(line.text);
        }
        // The panels' letters must stay as they are until they are drawn.
        if (!state.drawsPanels) {
            library.font.Update(*ImGui::GetIO().Fonts, LetterHeight * Unit());
        }
        DrawLines(state);
        state.lines.clear();
    }
    if (std::exchange(state.drawsPanels, false)) {
        const ImDrawData* data = ImGui::GetDrawData();
        for (int i = 0; i < data->CmdListsCount; ++i) {
            DrawList(*data->CmdLists[i], state.library->font.GetTexture());
        }
    }
}

} // namespace engine
