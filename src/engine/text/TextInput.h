#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/ui/events/PointerHandlers.h"

class Label;
struct Keystroke;

// A field that the player types into after tapping it. It shows its text through a label: on one line that scrolls
// with the caret, or wrapped. Enter, or a press elsewhere, ends the edit.
class TextInput : public Component, public PressHandler, public FocusHandler {
public:
    NESTED_ENUM(Content, Any, Digits);

    // A filter against emoji and other pictures.
    static char32_t RefusePictures(const std::string& text, int charIndex, char32_t addedChar);

    const std::string& text() const { return text_; }
    // Cuts the text to the limit, does not filter it, and raises onValueChanged if it differs.
    void SetText(std::string_view text);
    // In UTF-16 units; 0 for none.
    int characterLimit() const { return characterLimit_; }
    void SetCharacterLimit(int limit);
    bool interactable() const { return interactable_; }
    void SetInteractable(bool interactable);

    bool editing() const;
    void BeginEdit();
    void EndEdit();

    bool AcceptsPress() const override { return interactable_; }
    void OnPointerClick(const PointerEvent& event) override { BeginEdit(); }
    void OnFocusLost() override;

    FIELDS(label, placeholder, text_, characterLimit_, content, multiline, interactable_)

    // Given the text so far, the caret's place in code points and a typed character, answers the character to insert,
    // or 0 for none.
    Delegate<char32_t(const std::string&, int, char32_t)> filter;
    Event<const std::string&> onValueChanged;
    // Enter was pressed. onEndEdit follows.
    Event<const std::string&> onSubmit;
    Event<const std::string&> onEndEdit;

private:
    void OnEnable() override;
    void OnDisable() override { EndEdit(); }
    void OnUpdate() override;

    void Handle(const Keystroke& keystroke);
    void Type(char32_t character);
    void Replace(int start, int count, std::string_view with);
    void MoveCaret(int place);
    void Show();
    void ScrollToCaret();
    void ShowCaret();

    Ref<Label> label;
    // Shown while the field is empty.
    Ref<GameObject> placeholder;
    std::string text_;
    int characterLimit_ = 0;
    Content content = Content::Any;
    bool multiline = false;
    bool interactable_ = true;

    // Both in code points.
    int caret = 0;
    int firstShown = 0;
    double caretMovedAt = 0;
};
