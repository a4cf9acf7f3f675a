/*
 * Keeps text, style and layout together and redoes only what changed. Shaping is kept until the
 * text or style changes, arranging until the box does, and measuring until the width does;
 * Invalidate drops all of it.
 */
#include "engine/text/TextBlock.h"

#include "engine/text/Utf8.h"

namespace {

int textLayoutCount = 0;

}  // namespace

void TextBlock::SetText(std::string_view text) {
    if (text_ == text) return;
    text_ = text;
    Invalidate();
}

std::string TextBlock::plainText() const {
    const std::string plain = style_.literal ? text_ : RichText::StripTags(text_);
    return style_.upperCase ? Utf8::ToUpper(plain) : plain;
}

void TextBlock::SetStyle(const TextStyle& style) {
    Change(style_, style);
}

// Two slots, so asking for the natural width and then the wrapped height does not evict either.
Vec2 TextBlock::Measure(float width) const {
    std::optional<Measurement>& known = width > 0 ? wrapped : unwrapped;
    if (!known || known->width != width) known = {width, ShapedLayout().Measure(style_, width)};
    return known->size;
}

int TextBlock::layoutCount() {
    return textLayoutCount;
}

const TextLayout& TextBlock::LayoutIn(Vec2 box) const {
    if (arrangedBox != box) ShapedLayout().Arrange(style_, box);
    arrangedBox = box;
    return layout;
}

void TextBlock::Invalidate() {
    isShaped = false;
    arrangedBox.reset();
    unwrapped.reset();
    wrapped.reset();
    OnTextChanged();
}

TextLayout& TextBlock::ShapedLayout() const {
    // Counts requests for layout work, including those that reuse the shaping.
    ++textLayoutCount;
    if (!isShaped) layout.Shape(text_, style_);
    isShaped = true;
    return layout;
}
