#pragma once

#include "engine/input/TextEntry.h"
#include "engine/text/Label.h"
#include "engine/text/ReadingOrder.h"
#include "engine/types/Callback.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

class TextCaret;

/// A field that the player writes in. It keeps the text in reading order, since it
/// goes into mails, and shows it on a label in drawing order. What does not fit
/// scrolls inside the label's rectangle.
class InputField : public Component,
                   public TextReceiver,
                   public PointerDownHandler,
                   public PointerClickHandler,
                   public DragHandler {
public:
    static void Describe(Type<InputField>& type);

    std::string Text() const;
    /// Gives a notice when the text changes, except inside a notice. The caret stays.
    void SetText(std::string_view text);
    Event<const std::string&>& Changed() { return changed; }

    /// Where the text shows, and what shows while there is none. Before the first activation.
    void SetLabels(Ref<Label> text, Ref<Label> whenEmpty);
    const Ref<Label>& TextLabel() const { return label; }
    const Ref<Label>& Placeholder() const { return placeholder; }

    void Focus(); ///< typed text goes here from now on
    bool IsFocused() const;

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnText(std::string_view utf8) override;
    void OnEditKey(const KeyPress& press) override;
    void OnTextEntryEnd() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent&) override { } // nothing behind the field hears of it
    void OnDrag(const PointerEvent& event) override;

private:
    friend class TextCaret;

    int Length() const { return static_cast<int>(letters.size()); }
    int SelectionStart() const { return std::min(caret, anchor); }
    int SelectionEnd() const { return std::max(caret, anchor); }
    void Replace(int first, int end, std::u32string_view by);
    void Show();
    void Tell();
    void MoveCaret(int letter, bool selects);
    int Neighbour(int letter, bool forwards) const;
    int NextTo(bool toTheRight) const;
    int LineStart(int letter) const;
    int LineEnd(int letter) const;
    void UseClipboard(Key key);

    // Places on the label, in its own space.
    using Places = std::vector<Label::LetterPlace>;
    Label::LetterPlace PlaceOf(int letter, const Places& places) const; ///< its left edge is where the caret stands
    int LetterAt(Vector2 point) const;
    void ScrollToCaret();

    Ref<Label> label, placeholder;
    bool severalLines = true;
    Event<const std::string&> changed;

    std::u32string letters; // in reading order
    TypedOrder drawn;
    std::vector<std::size_t> drawnPlace; // of each letter; the reverse of `drawn.typedPlace`
    int caret = 0, anchor = 0; // what lies between them is selected
    bool isTelling = false;
    Ref<TextCaret> mark;
    Vector2 restingPlace; // of the label, unscrolled
    float scrolled = 0;
};

/// The caret and the selection of an input field, drawn over its label.
class TextCaret : public Graphic {
public:
    static void Describe(Type<TextCaret>& type);
    void Follow(const Ref<InputField>& owner);
    void Blink();
    void Show(); ///< from now on for the first half of a blink
    void BuildMesh(Mesh& mesh) override;

private:
    Ref<InputField> field;
    double shownSince = 0;
    bool isShown = false;
};

} // namespace engine
