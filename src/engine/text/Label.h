#pragma once

#include <optional>

#include "engine/text/TextBlock.h"
#include "engine/ui/Graphic.h"

// Rich text in a canvas, set inside its object's rectangle. Taps pass through it unless it is told to block them.
class Label : public Graphic, public TextBlock {
public:
    Label() : Graphic(false) {}

    // The text as it is set in the rectangle now: its size after shrinking, its lines, its glyphs.
    const TextLayout& layout() const;
    // Whether the text spills out of the rectangle or has a word split, even at its smallest.
    bool Overflows() const { return layout().overflows(); }
    // Shows a text cursor before the character of this number.
    void SetCaret(std::optional<int> character) { caret = character; }

    float PreferredWidth() override;
    float PreferredHeight() override;
    void Draw(const GraphicContext& context) override;
    Rect DrawnBounds() const override;
    std::string VisibleText() const override { return plainText(); }

    template <class Fields>
    void ListFields(Fields& fields) {
        Graphic::ListFields(fields);
        TextBlock::ListFields(fields);
    }

private:
    void OnTextChanged() override { MarkLayoutDirty(); }
    void DrawCaret(const GraphicContext& context) const;

    std::optional<int> caret;
    // Pixels to the unit when it was last drawn.
    std::optional<float> drawnScale;
};
