#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>

#include "core/tables/TableReader.h"

// The name of a table's file under assets/tables, without ".csv".
template <size_t Size>
struct SheetName {
    constexpr SheetName(const char (&name)[Size]) { std::copy_n(name, Size, text); }

    char text[Size];
};

// Has the function called at the next engine reset, once.
void AtNextEngineReset(void (*forget)());

// The base of the design tables. Each is read from its sheet when first asked for, and never changes:
//
//     for (const HeroEntry& hero : HeroesData::Get().list) ...
template <class Table, SheetName name>
class CSVScriptableObject {
public:
    // Throws a DataError for a faulty sheet.
    static const Table& Get() {
        if (!current) [[unlikely]]
            Load(TableReader::FromAssets(name.text));
        return *current;
    }

    // For tests: stands in for the sheet until the engine is reset, and may leave columns out. References into the
    // table that was in use become invalid.
    static void Substitute(std::string_view csv) {
        Load(TableReader::FromText(name.text, csv));
        AtNextEngineReset([] { current.reset(); });
    }

private:
    static void Load(const TableReader& sheet) {
        auto table = std::make_unique<Table>();
        table->Read(sheet);
        current = std::move(table);
    }

    static inline std::unique_ptr<const Table> current;
};

// One record for each row of the sheet, but for those whose SkipImport says to leave them out.
template <class Table, class Row, SheetName name>
struct RowTable : CSVScriptableObject<Table, name> {
    List<Row> list;

    void Read(const TableReader& sheet) {
        Row row;
        sheet.ReadRows({FieldOf(row)}, [&] {
            if (!IsSkipped(row)) list.push_back(std::move(row));
            row = {};
        });
    }

private:
    static bool IsSkipped(const Row& row) {
        if constexpr (requires { row.SkipImport(); }) return row.SkipImport();
        return false;
    }
};

// One group for each value of the column that is the group's only field, with its rows in its own `list`.
template <class Table, class Group, SheetName name>
struct GroupedTable : CSVScriptableObject<Table, name> {
    List<Group> list;

    void Read(const TableReader& sheet) {
        Group group;
        typename decltype(group.list)::value_type row;
        const std::string& key = FieldList(FieldOf(group))[0].value.template As<std::string>();
        OrderedMap<std::string, int> positions;
        sheet.ReadRows({FieldOf(group), FieldOf(row)}, [&] {
            if (positions.Add(key, list.count())) list.push_back(group);
            list[positions.At(key)].list.push_back(std::exchange(row, {}));
        });
    }
};

// A table whose fields are lists, each holding the cells of the column of its name.
template <class Table, SheetName name>
struct ColumnTable : CSVScriptableObject<Table, name> {
    void Read(const TableReader& sheet) { sheet.ReadColumns(FieldOf(static_cast<Table&>(*this))); }
};
