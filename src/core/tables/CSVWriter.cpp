/*
 * Gathers a sheet in memory and puts it on disk in one write at Flush.
 */
#include "core/tables/CSVWriter.h"

#include "engine/base/Strings.h"
#include "engine/platform/Files.h"

void CSVWriter::WriteField(const std::string& field) {
    if (!headers.Add(field)) return;
    if (headers.count() > 1) buffer += ',';
    buffer += field;
}

void CSVWriter::WriteLineWithDictionary(const OrderedMap<std::string, std::string>& dict) {
    List<std::string> cells;
    // The cells follow the order of the headers; a key that is not a header is dropped.
    for (const std::string& header : headers) cells.push_back(dict.ValueOr(header));
    buffer += Strings::Join(cells, ",");
    FinishLine();
}

void CSVWriter::Flush() const {
    Files::Write(path, buffer);
}
