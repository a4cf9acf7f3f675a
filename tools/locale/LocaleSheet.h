#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// The game's texts, gathered from CSV files whose columns are "key" and the language codes. A cell in double quotes may
// hold commas, doubled quotes and line breaks; \n is a line break too. It needs nothing of the game, so that the build
// can run it first.
class LocaleSheet {
public:
    void Add(const std::string& fileName, std::string_view csv);
    // Each as "file:line: problem".
    const std::vector<std::string>& errors() const { return errors_; }
    // What LocaleTable reads.
    std::string ToResource() const;

private:
    using Cells = std::vector<std::string>;
    struct Entry {
        std::string place;
        Cells texts;
    };

    // These throw the problem that they find.
    void AddHeader(const Cells& cells);
    void AddEntry(const Cells& cells, const std::string& place);

    Cells languages;
    std::map<std::string, Entry> entries;
    std::vector<std::string> errors_;
};
