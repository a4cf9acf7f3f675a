/*
 * Turns CSV text into typed records. The constructor splits the text and checks its shape, so the
 * reading methods can rely on a header at index 0 and on no row being wider than it. MatchColumns
 * pairs columns with fields once, before the first cell is parsed, and ReadCell then parses into
 * those fields. ReadRows reuses the caller's records for row after row, while ReadColumns grows
 * one list per column.
 */
#include "core/tables/TableReader.h"

#include <fmt/format.h>

#include "engine/base/Assets.h"
#include "engine/base/Errors.h"

namespace {

constexpr std::string_view kColumnEnd = "NULL";

std::string_view CellOf(const CsvText::Line& line, int column) {
    // A row may be shorter than the header. Its absent cells count as empty.
    return line.cells.HasIndex(column) ? CsvText::TrimQuotes(line.cells[column]) : "";
}

}  // namespace

TableReader TableReader::FromAssets(std::string_view name) {
    return {name, Assets::Read(fmt::format("tables/{}.csv", name)), true};
}

TableReader TableReader::FromText(std::string_view name, std::string_view csv) {
    return {name, csv, false};
}

// The cells become strings of their own, so the text need not outlive this call.
TableReader::TableReader(std::string_view name, std::string_view csv, bool needsAllColumns)
    : file(fmt::format("assets/tables/{}.csv", name)),
      lines(CsvText::SplitWithoutReturns(csv)),
      needsAllColumns(needsAllColumns) {
    // An open quote swallows the rest of the text, so checking the last line is enough.
    if (!lines.back().complete) throw DataError(file, lines.back().number, "a quote is never closed");
    // Lines carry their own number, so dropping blank ones does not shift the numbers in later
    // errors.
    lines.RemoveIf([](const CsvText::Line& line) { return line.cells.count() == 1 && line.cells[0].empty(); });
    if (lines.empty()) throw DataError(file, 1, "the header is missing");
    for (const CsvText::Line& line : lines) {
        if (line.cells.count() <= headers().count()) continue;
        throw DataError(file, line.number,
                        fmt::format("{} cells under {} headers", line.cells.count(), headers().count()));
    }
}

void TableReader::ReadRows(std::initializer_list<FieldRef> records, const std::function<void()>& take) const {
    const List<FieldRef> fields = MatchColumns(records);
    for (int row = 1; row < lines.count(); ++row) {
        const CsvText::Line& line = lines[row];
        if (line.cells[0].empty()) continue;
        for (int column = 0; column < fields.count(); ++column) {
            // Nothing is cleared between rows. If one row sets a field to 5 and the next has an
            // empty cell there, the 5 stays unless `take` has put the record back to its defaults.
            if (fields[column]) ReadCell(line, column, fields[column]);
        }
        // Only `take` is inside the try, because errors from ReadCell already name their line.
        try {
            take();
        } catch (const GameError& error) {
            throw DataError(file, line.number, error.what());
        }
    }
}

void TableReader::ReadColumns(FieldRef record) const {
    const List<FieldRef> fields = MatchColumns({record});
    for (int column = 0; column < fields.count(); ++column) {
        const FieldRef list = fields[column];
        if (!list) continue;
        // Cells 3, empty, NULL give a list of two: 3 and a default element. What follows the NULL
        // in that column is ignored, while other columns go on.
        for (int row = 1; row < lines.count() && CellOf(lines[row], column) != kColumnEnd; ++row) {
            // Resizing comes first, since it may move the elements and the address is taken
            // afterwards.
            list.type->resize(list.address, row);
            ReadCell(lines[row], column, list.type->element(list.address, row - 1));
        }
    }
}

List<FieldRef> TableReader::MatchColumns(std::initializer_list<FieldRef> records) const {
    List<FieldRef> fields(headers().size());
    for (const FieldRef record : records) {
        for (const auto& [name, value] : FieldList(record)) {
            const int column = headers().IndexOf(name);
            if (column >= 0) {
                // If two records have a field of the same name, the later record gets the column.
                fields[column] = value;
            } else if (needsAllColumns) {
                Fail(lines[0], name, "it is missing");
            }
        }
    }
    for (int column = 0; column < fields.count(); ++column) {
        const std::string& header = headers()[column];
        // IndexOf finds the first match, so with the headers "ID, Type, Type" the third column
        // stays without a field and is reported here.
        if (!fields[column] && !header.starts_with('*')) Fail(lines[0], header, "it is unknown or repeated");
    }
    return fields;
}

void TableReader::ReadCell(const CsvText::Line& line, int column, FieldRef field) const {
    const std::string_view cell = CellOf(line, column);
    if (cell.empty()) return;
    // Limited to truth values, so that a text field can still hold the word "Yes".
    if (field.type->kind == FieldKind::Bool && (cell == "Yes" || cell == "No")) {
        field.As<bool>() = cell == "Yes";
        return;
    }
    try {
        field.Parse(cell);
    } catch (const GameError& error) {
        Fail(line, headers()[column], error.what());
    }
}

void TableReader::Fail(const CsvText::Line& line, std::string_view column, std::string_view problem) const {
    throw DataError(file, line.number, fmt::format("column \"{}\": {}", column, problem));
}
