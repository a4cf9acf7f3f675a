/*
 * Turns a list of words into a bit mask of keywords and an optional self condition, once at
 * construction, so that later queries only test bits.
 */
#include "heroes/stats/TagList.h"

#include "engine/base/Strings.h"

namespace {

// In the order of TagList::Keyword.
constexpr std::string_view kKeywords[] = {"All", "Team", "Self", "Others", "Frontline", "Backline", "SameSquad"};
constexpr std::string_view kSelfIs = "Self_Is_";

}  // namespace

TagList::TagList(List<std::string> words) : words_(std::move(words)) {
    for (size_t i = 0; i < std::size(kKeywords); ++i) {
        // Bit i belongs to the keyword with enum value i: "Self|Backline" sets bits 2 and 5, which
        // makes 36.
        if (Contains(kKeywords[i])) keywords |= 1 << i;
    }
    const int selfIs = words_.FindIndex([](const std::string& word) { return Strings::Contains(word, kSelfIs); });
    // "Self_Is_Tank" leaves "Tank".
    if (selfIs >= 0) selfCondition_ = words_[selfIs].substr(kSelfIs.size());
}

TagList TagList::Parse(std::string_view cell) {
    return cell.empty() ? TagList() : TagList(Strings::Split(cell, "|"));
}
