/*
 * Reads sheets into rows of text cells and keeps those loaded through LoadMultipleAsync or handed
 * to ReplaceCsvSheet in one map, by path, until the engine resets. A load tries the compact form
 * first, then plain text, and merges the heroes from their two source sheets when neither is
 * there. Both forms end in the same row type, so a callback cannot tell which one was read.
 * Key-value and localization sheets bypass the map and are parsed again at each call.
 */
#include "core/tables/CSVLoader.h"

#include <fmt/format.h>

#include "core/tables/CSVBaker.h"
#include "core/tables/CsvText.h"
#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/codec/MessagePack.h"
#include "engine/codec/Records.h"
#include "engine/platform/Files.h"
#include "engine/scene/Engine.h"

namespace {

// GetCsvSheet hands out pointers into this map, so they must not be kept past an engine reset.
OrderedMap<std::string, CSVSheet> loadedCsv;

void ForgetLoadedSheets() {
    loadedCsv.clear();
}

// "Data/Heroes" with ".csv" gives "tables/HeroesData.csv", and so does a bare "Heroes".
std::string SheetAsset(std::string_view path, std::string_view ending) {
    constexpr std::string_view kFolder = "Data/";
    if (path.starts_with(kFolder)) path.remove_prefix(kFolder.size());
    return fmt::format("tables/{}Data{}", path, ending);
}

std::string CompactAsset(std::string_view path) {
    return SheetAsset(path, "Binary.bytes");
}

// A file on disk at the path itself wins over the assets, and ".txt" over ".csv". The error code
// keeps a path that cannot be examined from throwing; it just counts as no file.
std::optional<std::string> FindPlainText(std::string_view path) {
    if (std::error_code ignored; std::filesystem::is_regular_file(path, ignored)) return Files::Read(path);
    for (const std::string_view ending : {".txt", ".csv"}) {
        if (const std::string asset = SheetAsset(path, ending); Assets::Exists(asset)) return Assets::Read(asset);
    }
    return std::nullopt;
}

std::optional<CSVSheet> ReadSheet(std::string_view path) {
    // A compact form that exists but fails to load ends the search here, without a try at the
    // plain text.
    if (Assets::Exists(CompactAsset(path))) return CSVLoader::LoadFromBinary(CompactAsset(path));
    if (const auto text = FindPlainText(path)) return CSVLoader::FromPlainText(*text);
    if (path != CSVLoader::kMergedHeroes) return std::nullopt;
    // The recursion stops after one level, as neither path is kMergedHeroes. The two sources are
    // not added to loadedCsv.
    const auto heroes = ReadSheet("Data/Heroes"), skillTree = ReadSheet("Data/SkillTree");
    if (!heroes || !skillTree) return std::nullopt;
    return CSVBaker::MergeHeroes(*heroes, *skillTree);
}

}  // namespace

ON_ENGINE_RESET(ForgetLoadedSheets)

Routine CSVLoader::LoadMultipleAsync(std::string i_path, OnLoadedCsv i_loadedCallback) {
    // A sheet that is already loaded reaches the callback without waiting for a frame.
    if (!loadedCsv.Contains(i_path)) co_await NextFrame();
    // Another load of the same path may have finished meanwhile.
    if (!loadedCsv.Contains(i_path)) {
        if (auto rows = ReadSheet(i_path)) loadedCsv.Add(i_path, std::move(*rows));
    }
    // Static, so that the reference given to the callback outlives this routine.
    static const CSVSheet kNoRows;
    const CSVSheet* sheet = GetCsvSheet(i_path);
    if (i_loadedCallback) i_loadedCallback(sheet ? *sheet : kNoRows);
}

const CSVSheet* CSVLoader::GetCsvSheet(std::string_view path) {
    return loadedCsv.Find(path);
}

void CSVLoader::ReplaceCsvSheet(std::string_view path, CSVSheet rows) {
    loadedCsv[path] = std::move(rows);
}

CSVSheet CSVLoader::FromPlainText(std::string_view text) {
    // Even empty text splits into one line with one cell, so lines[0] and cells[0] exist below.
    const auto lines = CsvText::SplitWithoutReturns(text);
    const auto& headers = lines[0].cells;
    CSVSheet rows;
    for (int i = 1; i < lines.count(); ++i) {
        const auto& cells = lines[i].cells;
        // Drops rows without a first cell, among them the empty line after a final line break.
        if (cells[0].empty()) continue;
        CSVData& row = rows.emplace_back();
        // A short row simply lacks its last columns, which then read as empty; cells beyond the
        // headers are ignored.
        for (int j = 0; j < std::min(headers.count(), cells.count()); ++j)
            row.Set(headers[j], CsvText::TrimQuotes(cells[j]));
    }
    return rows;
}

CSVSheet CSVLoader::FromString(std::string_view source) {
    const auto records = Strings::Split(source, LineSeparator);
    const auto headers = Strings::Split(records[0], EntrySeparator);
    CSVSheet rows;
    for (int i = 1; i < records.count(); ++i) {
        if (records[i].empty()) continue;
        const auto cells = Strings::Split(records[i], EntrySeparator);
        CSVData row;
        for (int j = 0; j < headers.count(); ++j) {
            if (headers[j].empty()) continue;
            const bool repeats = cells[j] == RepeatString;
            // The row above is already expanded, so the mark carries down: 5, ≈, ≈ reads as 5, 5,
            // 5. In the first row it gives an empty cell.
            row.Set(headers[j], !repeats ? cells[j] : rows.empty() ? "" : rows.back()[headers[j]]);
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

// The first row decides the columns: a key found only in later rows is left out, and a missing one
// is written empty. A row a=1, b=2 becomes "a║b█1║2║█"; the extra separator at a row's end does no
// harm, because FromString goes by the headers. Repeated values are written in full.
std::string CSVLoader::GetSaveString(const CSVSheet& dataList) {
    if (dataList.empty()) return "";
    const auto headers = dataList[0].GetKeys();
    std::string text = Strings::Join(headers, EntrySeparator).append(LineSeparator);
    for (const CSVData& row : dataList) {
        for (const std::string& header : headers) text.append(row[header]).append(EntrySeparator);
        text.append(LineSeparator);
    }
    return text;
}

std::optional<CSVSheet> CSVLoader::LoadFromBinary(std::string_view asset) {
    std::optional<CSVSheet> rows;
    // The rows are set only once the whole text is parsed, so a failure on the way leaves the
    // result empty.
    Errors::Guard(asset, [&] { rows = FromString(Assets::Read(asset)); });
    return rows;
}

CSVLoader::KeyValuePairs CSVLoader::ParseKeyValuePairs(std::string_view text) {
    KeyValuePairs pairs;
    for (const CsvText::Line& line : CsvText::SplitWithoutReturns(text)) {
        // A later line with the same key replaces the earlier value. Only the value loses its
        // quotes.
        if (!line.cells[0].empty()) pairs[line.cells[0]] = CsvText::TrimQuotes(line.cells[1]);
    }
    return pairs;
}

CSVLoader::KeyValuePairs CSVLoader::LoadKVPFromBinary(std::string_view bytes) {
    return FromValue<KeyValuePairs>(MessagePack::Parse(bytes));
}

CSVLoader::KeyValuePairs CSVLoader::LoadKeyValuePairs(std::string_view path) {
    if (Assets::Exists(CompactAsset(path))) return LoadKVPFromBinary(Assets::Read(CompactAsset(path)));
    // A missing sheet becomes empty text, whose single empty cell yields no pairs.
    return ParseKeyValuePairs(FindPlainText(path).value_or(""));
}

OrderedMap<std::string, CSVLoader::KeyValuePairs> CSVLoader::LoadLocalizationFile(std::string_view path) {
    const auto lines = CsvText::Split(FindPlainText(path).value_or(""));
    OrderedMap<std::string, KeyValuePairs> languages;
    // Column 0 holds the keys, and each further column is a language named by its header. With
    // "key,en,de", a row "hi,Hello" adds "hi" to "en" alone.
    for (int column = 1; column < lines[0].cells.count(); ++column) {
        KeyValuePairs& texts = languages[lines[0].cells[column]];
        for (int i = 1; i < lines.count(); ++i) {
            const auto& cells = lines[i].cells;
            if (cells[0].empty() || !cells.HasIndex(column)) continue;
            // Turns a backslash followed by "n" in the cell into a real line break.
            texts[CsvText::TrimQuotes(cells[0])] = Strings::Replace(CsvText::TrimQuotes(cells[column]), "\\n", "\n");
        }
    }
    return languages;
}
