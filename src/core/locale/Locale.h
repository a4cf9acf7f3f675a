#pragma once

#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/text/Format.h"

// The texts of the current language, by key. The build makes their resource from the sheets in assets/locale.
class Locale {
public:
    static constexpr char kEnglish[] = "en_US";
    static constexpr char kRussian[] = "ru_RU";

    // A key without a text stands for itself, as every key does until a language is set.
    static std::string GetString(std::string_view key);
    template <class... Values>
    static std::string GetString(std::string_view key, const Values&... values) {
        return Format(GetString(key), values...);
    }
    static bool StringExists(std::string_view key);
    // What GetString was asked for and the loaded table lacks, for tests and tools.
    static const OrderedSet<std::string>& missingKeys();

    // Takes a code such as "en_US"; without one, the device's language. A language that the game lacks gives the first.
    // Raises OnLanguageChanged if it is new.
    static void SetLocale(std::string_view newLocale = "");
    static void SetNextLocale();
    static std::string DetectLocale();
    // Empty until a language is set.
    static const std::string& GetCurrentLocale();
    static std::string Get2LetterISOCodeForCurrentLocale();
    // In the order of the resource, "Separator" entries included.
    static const List<std::string>& languages();

    static void Reload();
    static void Reset();
};
