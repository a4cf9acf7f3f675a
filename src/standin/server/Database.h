#pragma once

#include <filesystem>
#include <initializer_list>
#include <memory>
#include <string_view>

#include "engine/codec/Value.h"

struct sqlite3;

// The server's SQLite file. Values reach a statement only as bound parameters. Whatever fails throws.
class Database {
public:
    using Parameters = std::initializer_list<Value>;

    explicit Database(const std::filesystem::path& file);

    // Each row is a map from column name to value.
    List<Value> Run(const char* statement, Parameters parameters = {});
    // The first row, or null.
    Value First(const char* statement, Parameters parameters = {});

private:
    [[noreturn]] void Fail() const;

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
};
