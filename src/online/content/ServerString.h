#pragma once

#include <array>
#include <span>
#include <string>

#include "engine/scene/Delegate.h"
#include "engine/text/Format.h"

class Sprite;

// One value for each language that the server writes in.
template <class T>
struct PerLocale {
    // English for any other language.
    const T& In(std::string_view locale) const {
        return locale == "fr_FR"   ? fr_FR
               : locale == "de_DE" ? de_DE
               : locale == "es_ES" ? es_ES
               : locale == "it_IT" ? it_IT
               : locale == "pt_BR" ? pt_BR
               : locale == "ru_RU" ? ru_RU
                                   : en_US;
    }
    bool operator==(const PerLocale&) const = default;

    FIELDS(en_US, fr_FR, de_DE, es_ES, it_IT, pt_BR, ru_RU)

    T en_US, fr_FR, de_DE, es_ES, it_IT, pt_BR, ru_RU;
};

using I18nString = PerLocale<std::string>;

// A text of server content: a key of the game's own texts, or else ready texts by language. One that the server leaves
// out is simply empty, so records need no checking after they are read.
struct ServerString {
    bool IsValid() const { return !bundled_id.empty() || strings != I18nString(); }
    // A placeholder without a value, and a stray brace, stay as they are written.
    template <class... Values>
    std::string GetString(const Values&... values) const {
        return Fill(std::array<FormatArgument, sizeof...(Values)>{FormatArgument(values)...});
    }

    FIELDS(bundled_id, strings)

    std::string bundled_id;
    I18nString strings;

private:
    std::string Fill(std::span<const FormatArgument> values) const;
};

// A picture of server content: the name of one that the game carries, or an address to download it from.
struct ServerSprite {
    using GetLocalSpriteDelegate = Delegate<const Sprite*(std::string_view name)>;

    bool IsValid() const { return !bundled_id.empty() || !url.empty(); }
    // Calls back exactly once, at once or after the download, with null when there is no picture. The name counts only
    // with a loader.
    void GetSprite(Delegate<void(const Sprite*)> setSpriteCallback,
                   const GetLocalSpriteDelegate& spriteLoaderFunc = {}) const;

    FIELDS(bundled_id, url)

    std::string bundled_id;
    std::string url;
};
