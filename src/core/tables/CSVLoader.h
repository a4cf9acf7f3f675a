#pragma once

#include "core/tables/CSVData.h"
#include "engine/scene/Component.h"

// Reads sheets as plain text cells, for tests; the game itself reads the typed tables. The sheet "Data/Name"
// is assets/tables/NameData.csv, or its compact form NameDataBinary.bytes where one was baked.
namespace CSVLoader {

using OnLoadedCsv = Delegate<void(const CSVSheet&)>;
using KeyValuePairs = OrderedMap<std::string, std::string>;

// The heroes merged with their skill trees. Unless it was baked, it is made from those two sheets.
inline constexpr std::string_view kMergedHeroes = "Data/Heroes2";

inline constexpr std::string_view EntrySeparator = "║";
inline constexpr std::string_view LineSeparator = "█";
// A compact cell that repeats the one above.
inline constexpr std::string_view RepeatString = "≈";

// A missing sheet gives no rows and is not remembered.
Routine LoadMultipleAsync(std::string i_path, OnLoadedCsv i_loadedCallback);
// Null until it has been loaded.
const CSVSheet* GetCsvSheet(std::string_view path);
void ReplaceCsvSheet(std::string_view path, CSVSheet rows);

CSVSheet FromPlainText(std::string_view text);
// These two read and write the compact form.
CSVSheet FromString(std::string_view source);
std::string GetSaveString(const CSVSheet& dataList);
// Nothing when the asset cannot be read.
std::optional<CSVSheet> LoadFromBinary(std::string_view asset);

// Sheets of two columns without a header.
KeyValuePairs ParseKeyValuePairs(std::string_view text);
KeyValuePairs LoadKVPFromBinary(std::string_view bytes);
KeyValuePairs LoadKeyValuePairs(std::string_view path);
// The texts of each language by their keys.
OrderedMap<std::string, KeyValuePairs> LoadLocalizationFile(std::string_view path);

}  // namespace CSVLoader
