#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/List.h"

// The words that say which heroes or weapons something reaches. It reads as the list of its words, and has picked out
// those with a meaning of their own beforehand, so that the stat engine compares no texts for them.
class TagList {
public:
    enum class Keyword { All, Team, Self, Others, Frontline, Backline, SameSquad };

    TagList() = default;
    TagList(List<std::string> words);
    TagList(std::initializer_list<std::string> words) : TagList(List<std::string>(words)) {}
    // A table's cell of words separated by '|'. An empty cell has none.
    static TagList Parse(std::string_view cell);

    const List<std::string>& words() const { return words_; }
    operator const List<std::string>&() const { return words_; }
    auto begin() const { return words_.begin(); }
    auto end() const { return words_.end(); }
    bool empty() const { return words_.empty(); }
    int count() const { return words_.count(); }
    const std::string& operator[](int index) const { return words_[index]; }
    bool Contains(std::string_view word) const { return words_.Contains(word); }

    bool Has(Keyword keyword) const { return keywords >> static_cast<int>(keyword) & 1; }
    bool HasAllOrTeam() const { return Has(Keyword::All) || Has(Keyword::Team); }
    // The X of the first word "Self_Is_X"; empty without one.
    const std::string& selfCondition() const { return selfCondition_; }

private:
    uint8_t keywords = 0;
    List<std::string> words_;
    std::string selfCondition_;
};
