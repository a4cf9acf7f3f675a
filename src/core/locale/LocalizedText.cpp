/*
 * Looks up the text of the key and writes it to the label, on a language change or a new key.
 */
#include "core/locale/LocalizedText.h"

#include "core/locale/Locale.h"
#include "engine/text/TextBlock.h"
#include "engine/text/Utf8.h"

REGISTER_COMPONENT(LocalizedText)

void LocalizedText::SetTextId(std::string_view key) {
    textId_ = key;
    // While disabled, only the key is stored; enabling the component shows its text.
    if (activeAndEnabled()) UpdateString();
}

void LocalizedText::UpdateString() {
    TextBlock* label = gameObject().FindComponent<TextBlock>();
    if (!label) throw GameError("there is no label to show " + textId_);
    const std::string text = Locale::GetString(textId_);
    label->SetText(isUppercase ? Utf8::ToUpper(text) : text);
}
