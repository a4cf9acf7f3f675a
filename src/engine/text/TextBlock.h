#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/text/TextLayout.h"

// A text with its style: what labels in the canvas and in the world share. Nothing is laid out until it is drawn or
// measured, and then only if the text, the style or the box has changed.
class TextBlock {
public:
    const std::string& text() const { return text_; }
    void SetText(std::string_view text);
    // As a player reads it: without tags, and in capitals if the style says so.
    std::string plainText() const;

    const TextStyle& style() const { return style_; }
    void SetStyle(const TextStyle& style);
    const Font* font() const { return style_.font; }
    void SetFont(const Font* font) { Change(style_.font, font); }
    // The largest size, where the text shrinks to fit.
    float fontSize() const { return style_.fontSize; }
    void SetFontSize(float size) { Change(style_.fontSize, size); }
    void SetAlign(TextAlign align) { Change(style_.align, align); }
    void SetVerticalAlign(TextVerticalAlign align) { Change(style_.verticalAlign, align); }
    void SetWrap(bool wrap) { Change(style_.wrap, wrap); }
    void SetLiteral(bool literal) { Change(style_.literal, literal); }

    // The size of the text at its full font size, wrapped at `width`, or not at all when that is 0.
    Vec2 Measure(float width = 0) const;

    // How often any text has been shaped, measured or arranged since the program started.
    static int layoutCount();

    template <class Fields>
    void ListFields(Fields& fields_) {
        GRAVEWILD_LIST_FIELDS("text", text_)
        style_.ListFields(fields_);
    }

protected:
    ~TextBlock() = default;

    const TextLayout& LayoutIn(Vec2 box) const;
    virtual void OnTextChanged() {}

private:
    struct Measurement {
        float width;
        Vec2 size;
    };

    template <class T>
    void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Invalidate();
    }
    void Invalidate();
    TextLayout& ShapedLayout() const;

    std::string text_;
    TextStyle style_;
    mutable TextLayout layout;
    mutable bool isShaped = false;
    mutable std::optional<Vec2> arrangedBox;
    mutable std::optional<Measurement> unwrapped;
    mutable std::optional<Measurement> wrapped;
};
