#include "engine/text/InputField.h"

#include "engine/app/Clock.h"
#include "engine/text/Letters.h"
#include "engine/types/Type.h"
#include "engine/ui/RectMask.h"

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

void InputField::Describe(Type<InputField>& type)
{
    type.Base<Component>();
    type.Field("label", &InputField::label);
    type.Field("placeholder", &InputField::placeholder);
    type.Field("severalLines", &InputField::severalLines);
}

void InputField::SetLabels(Ref<Label> text, Ref<Label> whenEmpty)
{
    label = std::move(text);
    placeholder = std::move(whenEmpty);
}

void InputField::OnCreate()
{
    if (!GetComponent<RectMask>()) {
        GetObject().AddComponent<RectMask>();
    }
    label->SetHasTags(false);
    restingPlace = label->GetRectTransform().AnchoredPosition();
    const Ref<Object> object = Object::Create("Caret", &label->GetObject());
    mark = object->AddComponent<TextCaret>();
    mark->Follow(this);
    Show();
}

void InputField::OnUpdate()
{
    mark->Blink();
}

void InputField::OnDisable()
{
    if (IsFocused()) {
        TextEntry::End();
    }
}

// The text.

std::string InputField::Text() const
{
    return FromLetters(letters);
}

void InputField::SetText(std::string_view text)
{
    const std::u32string next = ToLetters(text);
    if (next != letters) {
        letters = next;
        caret = std::min(caret, Length());
        anchor = std::min(anchor, Length());
        Show();
        Tell();
    }
}

void InputField::Replace(int first, int end, std::u32string_view by)
{
    if (first == end && by.empty()) {
        return;
    }
    letters.replace(static_cast<std::size_t>(first), static_cast<std::size_t>(end - first), by);
    caret = anchor = first + static_cast<int>(by.size());
    Show();
    Tell();
}

void InputField::Tell()
{
    if (isTelling) {
        return;
    }
    struct Telling {
        explicit Telling(bool& flag) : flag(flag) { flag = true; }
        ~Telling() { flag = false; }
        bool& flag;
    } const telling(isTelling);
    changed(Text());
}

void InputField::Show()
{
    if (!mark) {
        return; // before the field's first activation
    }
    drawn = ToDrawingOrder(std::u32string_view(letters));
    drawnPlace.resize(letters.size());
    for (std::size_t i = 0; i < drawn.typedPlace.size(); ++i) {
        drawnPlace[static_cast<std::size_t>(drawn.typedPlace[i])] = i;
    }
    label->SetText(FromLetters(drawn.letters));
    if (placeholder) {
        placeholder->SetEnabled(letters.empty());
    }
    ScrollToCaret();
    mark->Show();
}

// Typing.

void InputField::Focus()
{
    TextEntry::Begin(this);
    mark->Show();
}

bool InputField::IsFocused() const
{
    return TextEntry::Receiver() == this;
}

void InputField::OnTextEntryEnd()
{
    anchor = caret;
    mark->MarkChanged();
}

void InputField::OnText(std::string_view utf8)
{
    std::u32string typed = ToLetters(utf8);
    std::erase(typed, U'\r');
    if (!severalLines) {
        std::replace(typed.begin(), typed.end(), U'\n', U' ');
    }
    Replace(SelectionStart(), SelectionEnd(), typed);
}

void InputField::OnEditKey(const KeyPress& press)
{
    if (press.control) {
        UseClipboard(press.key);
        return;
    }
    const bool hasSelection = caret != anchor;
    const Label::LetterPlace place = PlaceOf(caret, label->LetterPlaces());
    const float lineHeight = place.top - place.bottom;
    const Vector2 middle { place.left, (place.top + place.bottom) / 2 };
    switch (press.key) {
    case Key::Enter:
        if (severalLines) {
            OnText("\n");
        } else {
            TextEntry::End();
        }
        break;
    case Key::Backspace: // takes a mark off its letter before it takes the letter
        Replace(hasSelection ? SelectionStart() : std::max(caret - 1, 0), SelectionEnd(), {});
        break;
    case Key::Delete:
        Replace(SelectionStart(), hasSelection ? SelectionEnd() : Neighbour(caret, true), {});
        break;
    case Key::Left:
    case Key::Right:
        MoveCaret(NextTo(press.key == Key::Right), press.shift);
        break;
    case Key::Up:
        MoveCaret(LetterAt(middle + Vector2 { 0, lineHeight }), press.shift);
        break;
    case Key::Down:
        MoveCaret(LetterAt(middle - Vector2 { 0, lineHeight }), press.shift);
        break;
    case Key::Home:
        MoveCaret(LineStart(caret), press.shift);
        break;
    case Key::End:
        MoveCaret(LineEnd(caret), press.shift);
        break;
    default:
        break;
    }
}

void InputField::UseClipboard(Key key)
{
    const auto start = static_cast<std::size_t>(SelectionStart());
    const std::u32string selected = letters.substr(start, static_cast<std::size_t>(SelectionEnd()) - start);
    if (key == Key::A) {
        anchor = 0;
        MoveCaret(Length(), true);
    } else if (key == Key::V) {
        if (char* text = SDL_GetClipboardText()) {
            OnText(text);
            SDL_free(text);
        }
    } else if ((key == Key::C || key == Key::X) && !selected.empty()) {
        SDL_SetClipboardText(FromLetters(selected).c_str());
        if (key == Key::X) {
            Replace(SelectionStart(), SelectionEnd(), {});
        }
    }
}

// The caret.

void InputField::MoveCaret(int letter, bool selects)
{
    caret = std::clamp(letter, 0, Length());
    anchor = selects ? anchor : caret;
    ScrollToCaret();
    mark->Show();
}

/// The next place between two letters; marks belong to the letter before them.
int InputField::Neighbour(int letter, bool forwards) const
{
    const int step = forwards ? 1 : -1;
    int next = std::clamp(letter + step, 0, Length());
    while (next > 0 && next < Length() && IsCombiningMark(letters[static_cast<std::size_t>(next)])) {
        next += step;
    }
    return next;
}

/// The arrows go where they point, whichever way the text runs there.
int InputField::NextTo(bool toTheRight) const
{
    const auto beside = static_cast<std::size_t>(std::min(caret, Length() - 1));
    const bool runsLeft = !letters.empty() && drawn.runsLeft[drawnPlace[beside]];
    return Neighbour(caret, toTheRight != runsLeft);
}

int InputField::LineStart(int letter) const
{
    const auto end = letter == 0 ? std::u32string::npos : letters.rfind(U'\n', static_cast<std::size_t>(letter) - 1);
    return end == std::u32string::npos ? 0 : static_cast<int>(end) + 1;
}

int InputField::LineEnd(int letter) const
{
    return static_cast<int>(std::min(letters.find(U'\n', static_cast<std::size_t>(letter)), letters.size()));
}

Label::LetterPlace InputField::PlaceOf(int letter, const Places& places) const
{
    const auto endsLine = [&](int i) { return i >= Length() || letters[static_cast<std::size_t>(i)] == U'\n'; };
    // At the end of a line it stands behind the last letter.
    const bool isBehind = endsLine(letter) && letter > 0 && !endsLine(letter - 1);
    const int beside = isBehind ? letter - 1 : letter;
    if (beside >= Length()) {
        return places.back();
    }
    const std::size_t index = drawnPlace[static_cast<std::size_t>(beside)];
    Label::LetterPlace place = places[index];
    if (drawn.runsLeft[index] != isBehind) {
        place.left = place.right;
    }
    return place;
}

int InputField::LetterAt(Vector2 point) const
{
    const Places places = label->LetterPlaces();
    float nearest = std::numeric_limits<float>::max();
    int best = 0;
    for (int letter = 0; letter <= Length(); letter = letter == Length() ? letter + 1 : Neighbour(letter, true)) {
        const Label::LetterPlace place = PlaceOf(letter, places);
        const float above = std::max({ 0.0f, point.y - place.top, place.bottom - point.y });
        const float distance = above * 1000 + std::abs(point.x - place.left); // the line decides first
        if (distance < nearest) {
            nearest = distance;
            best = letter;
        }
    }
    return best;
}

void InputField::OnPointerDown(const PointerEvent& event)
{
    Focus();
    MoveCaret(LetterAt(label->GetRectTransform().ScreenToLocal(event.position)), false);
}

void InputField::OnDrag(const PointerEvent& event)
{
    MoveCaret(LetterAt(label->GetRectTransform().ScreenToLocal(event.position)), true);
}

void InputField::ScrollToCaret()
{
    RectTransform& rect = label->GetRectTransform();
    const Rect area = rect.GetRect();
    const Places places = label->LetterPlaces();
    const Label::LetterPlace first = PlaceOf(0, places), last = PlaceOf(Length(), places);
    const Label::LetterPlace here = PlaceOf(caret, places);
    scrolled = std::max(scrolled, area.y - here.bottom);
    scrolled = std::min(scrolled, area.Top() - here.top);
    // Never further than the text goes.
    scrolled = std::clamp(scrolled, std::min(0.0f, area.Top() - first.top), std::max(0.0f, area.y - last.bottom));
    rect.SetAnchoredPosition(restingPlace + Vector2 { 0, scrolled });
}

// What is seen of it.

void TextCaret::Describe(Type<TextCaret>& type)
{
    type.Base<Graphic>();
}

void TextCaret::Follow(const Ref<InputField>& owner)
{
    field = owner;
    takesTouches = false;
    RectTransform& rect = GetRectTransform();
    rect.SetAnchors({ 0, 0 }, { 1, 1 });
    rect.SetPivot(owner->TextLabel()->GetRectTransform().Pivot());
    rect.SetOffsets({}, {});
}

void TextCaret::Show()
{
    shownSince = Clock::UnscaledTime();
    MarkChanged();
}

void TextCaret::Blink()
{
    constexpr double Half = 0.53; // seconds
    const bool shows = field->IsFocused() && std::fmod(Clock::UnscaledTime() - shownSince, 2 * Half) < Half;
    if (shows != isShown) {
        isShown = shows;
        MarkChanged();
    }
}

void TextCaret::BuildMesh(Mesh& mesh)
{
    constexpr float Width = 4;
    const Color ink = field->TextLabel()->GetColor();
    const auto addBar = [&](float left, float right, const Label::LetterPlace& line, float alpha) {
        mesh.AddQuad(Texture::White(), { left, line.bottom, right - left, line.top - line.bottom }, { 0, 0, 1, 1 },
            ink.WithAlpha(ink.a * alpha));
    };
    if (!field->IsFocused()) {
        return;
    }
    const std::vector<Label::LetterPlace> places = field->TextLabel()->LetterPlaces();
    for (std::size_t i = 0; i < field->drawn.typedPlace.size(); ++i) {
        const int letter = field->drawn.typedPlace[i];
        if (letter >= field->SelectionStart() && letter < field->SelectionEnd()) {
            addBar(places[i].left, places[i].right, places[i], 0.25f);
        }
    }
    if (isShown) {
        const Label::LetterPlace place = field->PlaceOf(field->caret, places);
        addBar(place.left - Width / 2, place.left + Width / 2, place, 1);
    }
}

} // namespace engine
