#pragma once

#include <filesystem>

#include "core/tables/CSVLoader.h"

// A sheet that was fetched for baking.
struct WebRequestData {
    // The sheet's path, such as "Data/Heroes".
    std::string Path;
    std::string ResponseData;
};

// Turns sheets into their compact form, under "Resources" in its folder, with a readable dump of each. A file that
// cannot be written is reported, and baking goes on.
class CSVBaker {
public:
    explicit CSVBaker(std::filesystem::path folder) : folder(std::move(folder)) {}

    // Also bakes the merged hero sheet, once the heroes and the skill trees have both come by.
    void ParseWebRequestResponse(const WebRequestData& WSData);
    void ParseKeyValuePair(const WebRequestData& WSData) const;

    void SaveToBinary(std::string_view path, const CSVSheet& Data) const;
    void SaveToTxt(std::string_view path, const CSVSheet& data) const;
    void SaveKVPToBinary(std::string_view path, const CSVLoader::KeyValuePairs& Data) const;

    // One row for each imported hero, with the columns of its skills prefixed by their "skill_index". Where the sheet
    // has no such column, a hero's skills are numbered from 1.
    static CSVSheet MergeHeroes(const CSVSheet& heroes, const CSVSheet& skillTree);

private:
    void ProcessHeroBinary() const;
    void Write(const std::string& file, std::string_view bytes) const;

    std::filesystem::path folder;
    OrderedMap<std::string, CSVSheet> allHeroData;
};
