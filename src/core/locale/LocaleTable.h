#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/Strings.h"

// One language's column of the locale resource. That holds three little-endian 16-bit numbers (one unused, the count of
// languages, the count of keys), the language codes, and then each key with its text in every language. A string is its
// length in bytes, seven bits at a time from the lowest, and then its UTF-8.
class LocaleTable {
public:
    // An unknown language reads the first column, and an empty text the English one. Throws for a damaged resource.
    static LocaleTable Read(std::string_view resource, std::string_view language);

    const List<std::string>& languages() const { return languages_; }
    // Null for an unknown key.
    const std::string* Find(std::string_view key) const;

private:
    List<std::string> languages_;
    std::unordered_map<std::string, std::string, Strings::Hash, std::equal_to<>> texts;
};
