/*
 * Converts downloaded tables into files. A sheet is parsed into rows, with repeated cells replaced
 * by a marker unless it is kept whole, and is written both as a binary resource and as a readable
 * dump. The heroes and the skill tree are also remembered in allHeroData, and once both are there
 * they are joined into one wide sheet with a row for each imported hero. Key-value tables take a
 * shorter way, straight to a binary.
 */
#include "core/tables/CSVBaker.h"

#include <fmt/format.h>

#include "core/tables/CsvText.h"
#include "engine/base/Strings.h"
#include "engine/codec/MessagePack.h"
#include "engine/codec/Records.h"
#include "engine/platform/Files.h"

namespace {

constexpr int kDumpRuleLength = 68;

// A repeat marker has meaning only next to the rows above it. Rows that are filtered or joined, as
// the merge does with heroes and skills, need their full values.
constexpr std::string_view kSheetsKeptWhole[] = {"/Heroes", "/SkillTree", "/SkillList", "/MarketHolder"};

constexpr std::string_view kMergedHeroColumns[] = {"ID",
                                                   "heroName",
                                                   "rarity",
                                                   "Utility1",
                                                   "desc_id",
                                                   "long_desc_id",
                                                   "stars",
                                                   "class",
                                                   "baseDamage",
                                                   "baseHealth",
                                                   "tags",
                                                   "def_Melee",
                                                   "def_Range",
                                                   "def_Special",
                                                   "favorite_weapon1",
                                                   "favorite_weapon2",
                                                   "unlock_required_stars",
                                                   "CanDrop",
                                                   "CanDropGen2",
                                                   "is_super_hero"};

struct MergedSkillColumn {
    std::string_view suffix, source;
};

// The suffix follows the skill's index, so the skill with index 2 puts its value_initial into the
// column 2_v1.
constexpr MergedSkillColumn kMergedSkillColumns[] = {
    {"_Ability_ID", "ability_id"},
    {"_secondary_id", "secondary_ability_id"},
    {"_Type", "skill_duration_type"},
    {"_Event", "event_trigger"},
    {"_EnemyType", "enemy_type"},
    {"_zombie_debuff", "zombie_debuff"},
    {"_weapon_effect_to_apply", "weapon_effect_to_apply"},
    {"_HeroMinLevel", "hero_min_level"},
    {"_Level_Cap", "max_level"},
    {"_team_condition_tag", "team_condition_tag"},
    {"_team_condition_number", "team_condition_number"},
    {"_team_condition_tag_2", "team_condition_tag_2"},
    {"_v1", "value_initial"},
    {"_Title", "title"},
    {"_icon", "icon"},
    {"_v1_inc", "value_increment"},
    {"_v2", "secondary_value_initial"},
    {"_v2_inc", "secondary_value_increment"},
    {"_timer", "timer_initial"},
    {"_timer_inc", "timer_increment"},
    {"_chance", "chance_initial"},
    {"_chance_inc", "chance_increment"},
    {"_cap_stack", "cap_stack"},
    {"_cap_value", "cap_value"},
    {"_Hero_Tag", "hero_tag"},
    {"_Weapon_Tag", "weapon_tag"},
    {"_Description_ID", "description_id"},
    {"_Title_ID", "title_id"},
    {"_Description", "description"},
    {"_buff_icon", "buff_icon"},
};

// The first line supplies the column names, and each later line becomes one row, with its cells
// matched to the names by position.
CSVSheet BakeRows(std::string_view text, bool keepWhole) {
    const auto lines = CsvText::SplitWithoutReturns(text);
    const auto& headers = lines[0].cells;
    List<std::string_view> lastWritten(headers.size());
    CSVSheet rows;
    for (int i = 1; i < lines.count(); ++i) {
        const auto& cells = lines[i].cells;
        // The first line without an ID ends the table, so whatever stands below it is not read.
        if (cells[0].empty() || cells[0] == "NULL") break;
        CSVData& row = rows.emplace_back();
        // The first empty header ends the columns, while a header with a leading asterisk leaves
        // out just its own column.
        for (int j = 0; j < headers.count() && !headers[j].empty(); ++j) {
            if (headers[j].starts_with('*')) continue;
            // A short line's missing cells count as empty, or the next row could repeat what this one lacks.
            const std::string_view cell = cells.HasIndex(j) ? CsvText::TrimQuotes(cells[j]) : "";
            // Compares with the row directly above, for which lastWritten keeps the real text and
            // not the marker. A column of A, A, A, B, A is stored as A, marker, marker, B, A. An
            // empty cell is stored as empty and breaks the run, so the next A is written in full.
            const bool repeats = !keepWhole && !cell.empty() && cell == lastWritten[j];
            row.Set(headers[j], repeats ? CSVLoader::RepeatString : cell);
            lastWritten[j] = cell;
        }
    }
    return rows;
}

void AddSkillColumns(CSVData& hero, const CSVSheet& skillTree) {
    // A string of its own stays valid while the loop below adds columns to the same row.
    const std::string id = hero["ID"];
    int position = 0;
    for (const CSVData& skill : skillTree) {
        if (skill["hero_id"] != id) continue;
        ++position;
        const auto indexText = skill.GetData("skill_index");
        // A given skill_index wins over the order in the sheet, and one that is not a number
        // counts as 0. Without it the hero's skills are numbered from 1 as they come. Two skills
        // with the same index would write to the same columns.
        const int index = indexText ? Strings::TryParse<int>(*indexText).value_or(0) : position;
        for (const auto& [suffix, source] : kMergedSkillColumns)
            hero.Set(fmt::format("{}{}", index, suffix), skill[source]);
    }
}

}  // namespace

void CSVBaker::ParseWebRequestResponse(const WebRequestData& WSData) {
    // Matches anywhere in the path, so a longer sheet name that begins with /Heroes is treated as
    // the heroes sheet too.
    const auto names = [&](std::string_view sheet) { return Strings::Contains(WSData.Path, sheet); };
    const CSVSheet rows = BakeRows(WSData.ResponseData, std::ranges::any_of(kSheetsKeptWhole, names));
    if (names("/Heroes")) allHeroData["Heroes"] = rows;
    if (names("/SkillTree")) allHeroData["SkillTree"] = rows;
    // The two sheets may arrive in either order. The second one triggers the merge, and so does
    // each later download of either.
    if ((names("/Heroes") || names("/SkillTree")) && allHeroData.count() == 2) ProcessHeroBinary();
    SaveToBinary(WSData.Path, rows);
    if (names("/MarketHolder")) CSVLoader::ReplaceCsvSheet(WSData.Path, rows);
}

void CSVBaker::ParseKeyValuePair(const WebRequestData& WSData) const {
    SaveKVPToBinary(WSData.Path, CSVLoader::ParseKeyValuePairs(WSData.ResponseData));
}

void CSVBaker::SaveToBinary(std::string_view path, const CSVSheet& Data) const {
    // The suffix joins the path directly: Tables/Shop becomes Resources/Tables/ShopBinary.bytes.
    Write(fmt::format("Resources/{}Binary.bytes", path), CSVLoader::GetSaveString(Data));
    SaveToTxt(path, Data);
}

void CSVBaker::SaveToTxt(std::string_view path, const CSVSheet& data) const {
    std::string dump;
    for (const CSVData& row : data) {
        bool first = true;
        for (const std::string& header : row.GetKeys()) {
            // The dump shows the rows as stored, so repeat markers appear in it as they are, and
            // only empty cells are replaced.
            const std::string value = row[header].empty() ? "NULL" : row[header];
            // The exchange yields true once per row, so the first column stands at the margin and
            // the others are indented beneath it.
            dump += std::exchange(first, false) ? fmt::format("{}: {}\n", header, value)
                                                : fmt::format("\t{}:{}\n", header, value);
        }
        dump.append(kDumpRuleLength, '-').append("\n");
    }
    Write(fmt::format("Editor Default Resources/{}.txt", path), dump);
}

void CSVBaker::SaveKVPToBinary(std::string_view path, const CSVLoader::KeyValuePairs& Data) const {
    Write(fmt::format("Resources/{}Binary.bytes", path), MessagePack::Write(ToValue(Data)));
}

CSVSheet CSVBaker::MergeHeroes(const CSVSheet& heroes, const CSVSheet& skillTree) {
    CSVSheet merged;
    for (const CSVData& hero : heroes) {
        // Import counts as set when it is exactly Yes, or true in any casing; heroes with anything
        // else, or with nothing, are left out.
        if (hero["Import"] != "Yes" && !Strings::EqualsIgnoringCase(hero["Import"], "true")) continue;
        CSVData& row = merged.emplace_back();
        // The ID has to be copied before the skills are added, because AddSkillColumns reads it
        // from the merged row.
        for (const std::string_view column : kMergedHeroColumns) row.Set(column, hero[column]);
        AddSkillColumns(row, skillTree);
    }
    return merged;
}

// Needs both sheets in allHeroData, which the caller checks. The merged sheet is then saved in the
// same way as a downloaded one.
void CSVBaker::ProcessHeroBinary() const {
    SaveToBinary(CSVLoader::kMergedHeroes, MergeHeroes(allHeroData.At("Heroes"), allHeroData.At("SkillTree")));
}

// The binaries and the dumps all pass through here, so the paths built above are relative to
// folder.
void CSVBaker::Write(const std::string& file, std::string_view bytes) const {
    Errors::Guard(file, [&] { Files::Write(folder / file, bytes); });
}
