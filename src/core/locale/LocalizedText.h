#pragma once

#include "core/locale/LanguageListener.h"

// Keeps the label of its object, in the canvas or in the world, showing the text of a key. Code that writes such a
// label itself disables this first.
class LocalizedText : public LanguageListener {
public:
    const std::string& textId() const { return textId_; }
    void SetTextId(std::string_view key);
    void UpdateString();

    FIELDS(textId_, isUppercase)

private:
    void ApplyLanguage() override { UpdateString(); }

    std::string textId_ = "[Localized Text]";
    bool isUppercase = true;
};
