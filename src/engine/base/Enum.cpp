/*
 * Builds an enumeration's table of names and numbers from the text of its declaration, then looks
 * entries up by name or by number.
 */
#include "engine/base/Enum.h"

#include <fmt/format.h>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

EnumTable::EnumTable(std::string_view declaration) {
    int next = 0;
    for (const std::string& item : Strings::Split(declaration, ",")) {
        const auto sides = Strings::Split(item, "=");
        // Numbering goes on from a given value, as in C++: "Global, Story, Crux = 4" gives 0, 1
        // and 4, and a further name would get 5.
        if (sides.size() > 1) next = Strings::Parse<int>(sides[1]);
        const std::string_view name = Strings::Trim(sides[0]);
        if (!name.empty()) entries_.push_back({std::string(name), next++});
    }
}

const std::string& EnumTable::NameOf(int number) const {
    static const std::string kNoName;
    const auto position = static_cast<size_t>(number);
    // Without gaps a number is its own position, which saves the search. A negative number becomes
    // a huge position and fails the bound.
    if (position < entries_.size() && entries_[position].number == number) return entries_[position].name;
    const auto found = std::ranges::find(entries_, number, &Entry::number);
    return found == entries_.end() ? kNoName : found->name;
}

std::optional<int> EnumTable::TryParse(std::string_view text, bool ignoreCase) const {
    text = Strings::Trim(text);
    for (const Entry& entry : entries_) {
        if (ignoreCase ? Strings::EqualsIgnoringCase(entry.name, text) : entry.name == text) return entry.number;
    }
    // The number need not belong to an entry.
    return Strings::TryParse<int>(text);
}

int EnumTable::Parse(std::string_view text) const {
    // The exact pass comes first, so that names differing only in case stay distinct.
    if (const auto number = TryParse(text)) return *number;
    if (const auto number = TryParse(text, true)) return *number;
    std::vector<std::string> names;
    for (const Entry& entry : entries_) names.push_back(entry.name);
    throw GameError(fmt::format("\"{}\" is not one of {}", text, Strings::Join(names, ", ")));
}
