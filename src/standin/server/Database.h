#pragma once

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

#include "engine/codec/Value.h"

struct sqlite3;

// The file is no database, or its pages are spoiled.
class DamagedDatabase : public GameError {
public:
    using GameError::GameError;
};

// The server's SQLite file. Values reach a statement only as bound parameters. Whatever fails throws.
class Database {
public:
    using Parameters = std::initializer_list<Value>;

    explicit Database(const std::filesystem::path& file);

    // Each row is a map from column name to value.
    List<Value> Run(const char* statement, Parameters parameters = {});
    // The first row, or null.
    Value First(const char* statement, Parameters parameters = {});

    // Keeps all that the function changes, or nothing when it throws. Transactions can be nested.
    void Transaction(const std::function<void()>& work);
    // Brings the tables of one service up to date, by running those of its steps that this file has not had. A step may
    // hold several statements. Once released it never changes: a change is a new step at the end.
    void Migrate(const char* service, std::initializer_list<const char*> steps);

private:
    void RunScript(const char* statements);
    [[noreturn]] void Fail() const;

    std::string path;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
};
