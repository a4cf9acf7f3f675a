#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

#include "core/tables/CsvText.h"
#include "engine/base/Fields.h"

// Fills records from a sheet, matching columns to fields by name. An empty cell keeps the field's default, truth values
// may also be "Yes" and "No", and a column whose header begins with '*' is a comment. Any fault throws a DataError that
// names the file, the line and the column.
class TableReader {
public:
    // The sheet under assets/tables, which must have a column for every field.
    static TableReader FromAssets(std::string_view name);
    // A sheet that may leave columns out.
    static TableReader FromText(std::string_view name, std::string_view csv);

    // Sets the records' fields from each row whose first cell is not empty, and then calls `take`.
    void ReadRows(std::initializer_list<FieldRef> records, const std::function<void()>& take) const;
    // Fills each list of the record with its column, down to the cell "NULL".
    void ReadColumns(FieldRef record) const;

private:
    TableReader(std::string_view name, std::string_view csv, bool needsAllColumns);

    const List<std::string>& headers() const { return lines[0].cells; }
    // The field of each column; none for a comment.
    List<FieldRef> MatchColumns(std::initializer_list<FieldRef> records) const;
    void ReadCell(const CsvText::Line& line, int column, FieldRef field) const;
    [[noreturn]] void Fail(const CsvText::Line& line, std::string_view column, std::string_view problem) const;

    std::string file;
    List<CsvText::Line> lines;
    bool needsAllColumns;
};
