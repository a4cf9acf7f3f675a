/*
 * Edits one string at a caret and shows it through a label. While the field has the focus,
 * OnUpdate passes keystrokes to Handle, which moves the caret, changes the text or ends the edit.
 * Typing, deleting and SetText meet in Replace, which rewrites the text, moves the caret and then
 * raises onValueChanged. Moving the caret leads to Show, which decides where the visible part
 * begins. Places count code points, while the character limit counts UTF-16 units.
 */
#include "engine/text/TextInput.h"

#include "engine/input/Input.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/events/EventSystem.h"

REGISTER_COMPONENT(TextInput)

namespace {

constexpr double kCaretBlinkSeconds = 1;
constexpr int kWholeText = std::numeric_limits<int>::max();

// The first cut leaves at most `limit` code points, and later ones drop one at a time. Three emoji
// with a limit of 3 go from 6 units to 4 and then to 2, as half a pair cannot be kept.
std::string_view CutToLimit(std::string_view text, int limit) {
    if (limit <= 0) return text;
    while (Utf8::Utf16Length(text) > limit) text = Utf8::Substring(text, 0, std::min(Utf8::Length(text) - 1, limit));
    return text;
}

}  // namespace

char32_t TextInput::RefusePictures(const std::string& text, int charIndex, char32_t addedChar) {
    const Utf8::Category category = Utf8::CategoryOf(addedChar);
    // CategoryOf answers Surrogate for whatever lies above U+FFFF, as many emoji do. The 0 makes
    // Type drop the character.
    return category == Utf8::Category::Surrogate || category == Utf8::Category::OtherSymbol ? 0 : addedChar;
}

void TextInput::SetText(std::string_view text) {
    // SetCharacterLimit passes text_ itself, so the new text must be a copy before Replace
    // overwrites text_.
    const std::string composed = Utf8::Compose(text);
    text = CutToLimit(composed, characterLimit_);
    if (text != text_) Replace(0, Utf8::Length(text_), text);
}

void TextInput::SetCharacterLimit(int limit) {
    characterLimit_ = limit;
    SetText(text_);
}

void TextInput::SetInteractable(bool interactable) {
    interactable_ = interactable;
    if (!interactable) EndEdit();
}

bool TextInput::editing() const {
    return EventSystem::focus() == this;
}

void TextInput::BeginEdit() {
    if (!interactable_ || !activeAndEnabled()) return;
    // The focus comes first, as Show scrolls to the caret only while editing() holds.
    EventSystem::SetFocus(this);
    MoveCaret(kWholeText);
}

void TextInput::EndEdit() {
    if (editing()) EventSystem::SetFocus(nullptr);
}

void TextInput::OnFocusLost() {
    Show();
    onEndEdit(std::string(text_));
}

void TextInput::OnEnable() {
    TextStyle style = label->style();
    style.literal = true;
    style.wrap = multiline;
    // A single line keeps its full size, since ScrollToCaret relies on Measure, which takes no
    // account of shrinking.
    style.autoSize = multiline;
    style.ellipsis = !multiline;
    label->SetStyle(style);
    Show();
}

void TextInput::OnUpdate() {
    for (const Keystroke& keystroke : Input::keystrokes()) {
        // Asked again for each keystroke, since Enter ends the edit and the rest of the batch must
        // not reach the text.
        if (editing()) Handle(keystroke);
    }
    ShowCaret();
}

void TextInput::Handle(const Keystroke& keystroke) {
    switch (keystroke.key) {
        case EditKey::None:
            for (const char32_t character : Utf8::Decode(keystroke.text)) Type(character);
            return;
        case EditKey::Backspace:
            if (caret > 0) Replace(caret - 1, 1, "");
            return;
        case EditKey::Delete:
            if (caret < Utf8::Length(text_)) Replace(caret, 1, "");
            return;
        case EditKey::Left: return MoveCaret(caret - 1);
        case EditKey::Right: return MoveCaret(caret + 1);
        case EditKey::Home: return MoveCaret(0);
        case EditKey::End: return MoveCaret(kWholeText);
        case EditKey::Enter: onSubmit(std::string(text_)); return EndEdit();
    }
}

void TextInput::Type(char32_t character) {
    if (content == Content::Digits && (character < '0' || character > '9')) return;
    if (filter) character = filter(text_, caret, character);
    // A filter's 0 counts as a control character and so ends here.
    if (Utf8::CategoryOf(character) == Utf8::Category::Control) return;
    const std::string typed = Utf8::Encode({&character, 1});
    if (characterLimit_ <= 0 || Utf8::Utf16Length(text_ + typed) <= characterLimit_) Replace(caret, 0, typed);
}

void TextInput::Replace(int start, int count, std::string_view with) {
    // An accent joins the letter before it, as it does in the label.
    const std::string before = Utf8::Compose(fmt::format("{}{}", Utf8::Substring(text_, 0, start), with));
    text_ = before + std::string(Utf8::Substring(text_, start + count, kWholeText));
    // The caret goes by the composed text: an acute accent typed after "e" makes one letter, so
    // the caret stays at 1.
    MoveCaret(Utf8::Length(before));
    // A copy, since a handler may set the text.
    onValueChanged(std::string(text_));
}

void TextInput::MoveCaret(int place) {
    caret = Math::Clamp(place, 0, Utf8::Length(text_));
    caretMovedAt = Time::unscaledNow();
    Show();
}

void TextInput::Show() {
    if (placeholder) placeholder->SetActive(text_.empty());
    firstShown = 0;
    if (editing() && !multiline) ScrollToCaret();
    label->SetText(Utf8::Substring(text_, firstShown, kWholeText));
    ShowCaret();
}

void TextInput::ScrollToCaret() {
    // The rest is room for the caret, and for an ellipsis after it.
    const float room = label->rectTransform().size().x - 1.5f * label->fontSize();
    // Starts at the caret and takes in one more character on the left until the text no longer
    // fits. The label serves as the ruler, so Show must set its text afterwards.
    for (firstShown = caret; firstShown > 0; --firstShown) {
        label->SetText(Utf8::Substring(text_, firstShown - 1, caret - firstShown + 1));
        if (label->Measure().x > room) return;
    }
}

void TextInput::ShowCaret() {
    const bool lit = std::fmod(Time::unscaledNow() - caretMovedAt, kCaretBlinkSeconds) < kCaretBlinkSeconds / 2;
    label->SetCaret(editing() && lit ? std::optional(caret - firstShown) : std::nullopt);
}
