#include "standin/server/Database.h"

#include <span>

#include <sqlite3.h>

#include "engine/platform/Files.h"

namespace {

constexpr int kBusyMilliseconds = 2000;

int BindParameter(sqlite3_stmt* statement, int position, const Value& value) {
    if (value.IsNull()) return sqlite3_bind_null(statement, position);
    if (value.IsBool()) return sqlite3_bind_int(statement, position, value.AsBool());
    if (value.IsInteger()) return sqlite3_bind_int64(statement, position, value.AsLong());
    if (value.IsNumber()) return sqlite3_bind_double(statement, position, value.AsDouble());
    if (value.type() == ValueType::Bytes) {
        return sqlite3_bind_blob64(statement, position, value.AsBytes().data(), value.AsBytes().size(),
                                   SQLITE_TRANSIENT);
    }
    const std::string text = value.ToString();
    return sqlite3_bind_text64(statement, position, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
}

Value ReadColumn(sqlite3_stmt* statement, int column) {
    const int type = sqlite3_column_type(statement, column);
    if (type == SQLITE_NULL) return {};
    if (type == SQLITE_INTEGER) return static_cast<int64_t>(sqlite3_column_int64(statement, column));
    if (type == SQLITE_FLOAT) return sqlite3_column_double(statement, column);
    const auto* start = static_cast<const char*>(sqlite3_column_blob(statement, column));
    std::string bytes(start ? start : "", sqlite3_column_bytes(statement, column));
    return type == SQLITE_BLOB ? Value::Bytes(std::move(bytes)) : Value(std::move(bytes));
}

}  // namespace

Database::Database(const std::filesystem::path& file) : path(file.string()), connection(nullptr, sqlite3_close) {
    // Made here so that only its owner can read it: it holds the key that signs the tokens.
    if (!Files::Exists(file)) Files::Write(file, "");
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(file.c_str(), &opened);
    connection.reset(opened);
    if (result != SQLITE_OK) Fail();
    sqlite3_busy_timeout(opened, kBusyMilliseconds);
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
    // Damage deep in the file would otherwise show only later, as requests that fail for good.
    if (First("PRAGMA quick_check(1)")["quick_check"] != "ok")
        throw DamagedDatabase(fmt::format("the server's database {} is damaged", path));
    Run("CREATE TABLE IF NOT EXISTS schema_versions (service TEXT PRIMARY KEY, version INTEGER NOT NULL)");
}

List<Value> Database::Run(const char* statement, Parameters parameters) {
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(connection.get(), statement, -1, &prepared, nullptr) != SQLITE_OK) Fail();
    const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owner(prepared, sqlite3_finalize);
    int position = 0;
    for (const Value& parameter : parameters) {
        if (BindParameter(prepared, ++position, parameter) != SQLITE_OK) Fail();
    }

    List<Value> rows;
    int result = SQLITE_OK;
    while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
        Value& row = rows.emplace_back(Value::Map());
        for (int i = 0; i < sqlite3_column_count(prepared); ++i)
            row.Set(sqlite3_column_name(prepared, i), ReadColumn(prepared, i));
    }
    if (result != SQLITE_DONE) Fail();
    return rows;
}

Value Database::First(const char* statement, Parameters parameters) {
    List<Value> rows = Run(statement, parameters);
    return rows.empty() ? Value() : std::move(rows.front());
}

void Database::Transaction(const std::function<void()>& work) {
    RunScript("SAVEPOINT work");
    try {
        work();
        RunScript("RELEASE work");
    } catch (...) {
        // Unchecked: after some failures SQLite has already undone everything.
        sqlite3_exec(connection.get(), "ROLLBACK TO work; RELEASE work", nullptr, nullptr, nullptr);
        throw;
    }
}

void Database::Migrate(const char* service, std::initializer_list<const char*> steps) {
    const int version = First("SELECT version FROM schema_versions WHERE service = ?", {service}).Get("version", 0);
    if (version == std::ssize(steps)) return;
    if (version > std::ssize(steps)) {
        throw GameError(fmt::format("the server's database {} was written by a newer version of the game", path));
    }
    Transaction([&] {
        for (const char* step : std::span(steps).subspan(version)) RunScript(step);
        Run("INSERT OR REPLACE INTO schema_versions VALUES (?, ?)", {service, steps.size()});
    });
}

void Database::RunScript(const char* statements) {
    if (sqlite3_exec(connection.get(), statements, nullptr, nullptr, nullptr) != SQLITE_OK) Fail();
}

void Database::Fail() const {
    const int code = sqlite3_errcode(connection.get());
    std::string message = fmt::format("the server's database {}: {}", path, sqlite3_errmsg(connection.get()));
    // SQLite does not keep the reason of every failure.
    if (const int reason = sqlite3_system_errno(connection.get());
        reason != 0 && (code == SQLITE_IOERR || code == SQLITE_CANTOPEN))
        message += fmt::format(" ({})", std::generic_category().message(reason));
    if (code == SQLITE_NOTADB || code == SQLITE_CORRUPT) throw DamagedDatabase(message);
    throw GameError(message);
}
