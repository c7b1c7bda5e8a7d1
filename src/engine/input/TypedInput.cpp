#include "engine/input/TypedInput.h"

#include "engine/app/App.h"
#include "engine/input/TextEntry.h"

#include <SDL.h>

#include <algorithm>

namespace engine {

namespace {

using Typed = std::variant<KeyPress, std::string>;

struct TypedState {
    std::vector<Typed> typed; // since the last frame
    std::vector<Typed> forReceiver;
    std::vector<Key> wentDown; // in this frame
    Ref<Component> receiver;
};

/// The on-screen keyboard of devices that have one; elsewhere composing of characters.
void ShowKeyboard(bool isWanted)
{
    if (SDL_WasInit(SDL_INIT_VIDEO) != 0) {
        isWanted ? SDL_StartTextInput() : SDL_StopTextInput();
    }
}

} // namespace

void TypedInput::Press(const KeyPress& press)
{
    PerRun<TypedState>().typed.emplace_back(press);
}

void TypedInput::Text(std::string utf8)
{
    PerRun<TypedState>().typed.emplace_back(std::move(utf8));
}

std::vector<std::variant<KeyPress, std::string>> TypedInput::Take()
{
    return std::exchange(PerRun<TypedState>().typed, {});
}

void TypedInput::Settle()
{
    TypedState& state = PerRun<TypedState>();
    state.wentDown.clear();
    for (Typed& typed : std::exchange(state.typed, {})) {
        const auto* press = std::get_if<KeyPress>(&typed);
        if (state.receiver && press != nullptr && press->key == Key::Back) {
            TextEntry::End(); // back closes the keyboard first
        } else if (state.receiver) {
            state.forReceiver.push_back(std::move(typed));
        } else if (press != nullptr && !press->isRepeat) {
            state.wentDown.push_back(press->key);
        }
    }
}

void TypedInput::Deliver()
{
    TypedState& state = PerRun<TypedState>();
    for (const Typed& typed : std::exchange(state.forReceiver, {})) {
        auto* receiver = dynamic_cast<TextReceiver*>(state.receiver.Get());
        if (receiver == nullptr) {
            return;
        }
        App::Guard([&] {
            if (const auto* press = std::get_if<KeyPress>(&typed)) {
                receiver->OnEditKey(*press);
            } else {
                receiver->OnText(std::get<std::string>(typed));
            }
        });
    }
}

bool Keys::WentDown(Key key)
{
    const auto& wentDown = PerRun<TypedState>().wentDown;
    return std::ranges::find(wentDown, key) != wentDown.end();
}

void Keys::ScriptPress(KeyPress press)
{
    TypedInput::Press(press);
}

void TextEntry::Begin(const Ref<Component>& receiver)
{
    TypedState& state = PerRun<TypedState>();
    if (state.receiver == receiver) {
        return;
    }
    if (dynamic_cast<TextReceiver*>(receiver.Get()) == nullptr) {
        throw ArgumentFailure("Text can only go to a text receiver", "receiver");
    }
    End();
    state.receiver = receiver;
    ShowKeyboard(true);
}

void TextEntry::End()
{
    const Ref<Component> receiver = std::exchange(PerRun<TypedState>().receiver, {});
    if (receiver) {
        ShowKeyboard(false);
        App::Guard([&] { dynamic_cast<TextReceiver&>(*receiver).OnTextEntryEnd(); });
    }
}

Ref<Component> TextEntry::Receiver()
{
    return PerRun<TypedState>().receiver;
}

void TextEntry::ScriptType(std::string text)
{
    TypedInput::Text(std::move(text));
}

} // namespace engine
