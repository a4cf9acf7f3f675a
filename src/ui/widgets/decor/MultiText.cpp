/*
 * Keeps a copy of the text and writes it to each listed label.
 */
#include "ui/widgets/decor/MultiText.h"

#include "engine/text/Label.h"

REGISTER_COMPONENT(MultiText)

void MultiText::SetText(std::string_view overrideText) {
    text_ = overrideText;
    for (const Ref<Label> label : textReferences) label->SetText(text_);
}
