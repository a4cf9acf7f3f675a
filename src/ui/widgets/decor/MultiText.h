/*
 * Pairs a text with the labels that show it. Until SetText is called, text() is empty whatever the
 * labels show.
 */
#pragma once

#include <string>

#include "engine/scene/Component.h"

class Label;

// One text in several labels.
class MultiText : public Component {
public:
    const std::string& text() const { return text_; }
    void SetText(std::string_view overrideText);

    FIELDS(textReferences)

private:
    List<Ref<Label>> textReferences;
    std::string text_;
};
