#pragma once

#include <string>

#include "core/singletons/LoomSingleton.h"

// Finds the words of a list in what players type, in any letter case. A listed word that ends in '*' also matches every
// word that begins so.
class ProfanityFilterManager : public LoomSingleton<ProfanityFilterManager> {
public:
    bool IsOffensive(std::string_view i_text) const { return FilterText(i_text) != i_text; }
    // With asterisks for the letters of each listed word.
    std::string FilterText(std::string_view i_text) const;

    FIELDS(languageFilter)

private:
    void OnCreate() override;

    bool IsListed(std::string_view word) const;

    // The list's path under the assets folder.
    std::string languageFilter;
    List<std::string> words;
};
