/*
 * Keeps byte strings in one SQLite table under a kind and a key. The methods pass their SQL to
 * Run, which binds the values in order, steps through the answer and throws on an SQLite error;
 * rows come back through a callback that copies them out with Column. The connection opened by the
 * constructor is shared by all calls until the destructor closes it.
 */
#include "backend/Store.h"

#include <functional>
#include <initializer_list>
#include <sqlite3.h>
#include <stdexcept>

namespace {

// Runs one statement; `onRow` gets each row of the answer.
void Run(sqlite3* database, const char* text, std::initializer_list<std::string_view> values,
         const std::function<void(sqlite3_stmt*)>& onRow = {}) {
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(database, text, -1, &statement, nullptr) != SQLITE_OK)
        throw std::runtime_error(sqlite3_errmsg(database));
    int index = 0;
    // SQLite counts parameters from 1, hence `++index`. A null pointer would bind NULL, which
    // equals nothing in a WHERE, so an empty view without data is bound as a blob of length 0.
    for (const std::string_view value : values)
        sqlite3_bind_blob(statement, ++index, value.data() ? value.data() : "",
                          static_cast<int>(value.size()), SQLITE_TRANSIENT);
    int result = 0;
    while ((result = sqlite3_step(statement)) == SQLITE_ROW)
        if (onRow) onRow(statement);
    sqlite3_finalize(statement);
    if (result != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(database));
}

std::string Column(sqlite3_stmt* row, int index) {
    // SQLite owns these bytes only until the next step, so they are copied; the explicit length
    // keeps zero bytes inside them.
    const void* bytes = sqlite3_column_blob(row, index);
    return std::string(static_cast<const char*>(bytes),
                       static_cast<size_t>(sqlite3_column_bytes(row, index)));
}

} // namespace

Store::Store(const Files::Path& file) {
    if (sqlite3_open(file.c_str(), &database) != SQLITE_OK)
        throw std::runtime_error(file.string() + ": " + sqlite3_errmsg(database));
    Run(database, "PRAGMA journal_mode = WAL", {});
    Run(database, "PRAGMA synchronous = OFF", {});
    Run(database,
        "CREATE TABLE IF NOT EXISTS entries (kind BLOB, key BLOB, value BLOB, PRIMARY KEY (kind, key))", {});
}

Store::~Store() { sqlite3_close(database); }

std::optional<std::string> Store::Get(const std::string& kind, const std::string& key) {
    std::optional<std::string> value;
    // The pair is the primary key, so at most one row comes; with none, `value` stays nullopt,
    // which differs from a stored empty text.
    Run(database, "SELECT value FROM entries WHERE kind = ? AND key = ?", {kind, key},
        [&](sqlite3_stmt* row) { value = Column(row, 0); });
    return value;
}

std::map<std::string, std::string> Store::All(const std::string& kind) {
    std::map<std::string, std::string> all;
    Run(database, "SELECT key, value FROM entries WHERE kind = ?", {kind},
        [&](sqlite3_stmt* row) { all[Column(row, 0)] = Column(row, 1); });
    return all;
}

void Store::Put(const std::string& kind, const std::string& key, const std::string& value) {
    // REPLACE relies on that primary key: a second Put of the same pair overwrites the first.
    Run(database, "INSERT OR REPLACE INTO entries VALUES (?, ?, ?)", {kind, key, value});
}

bool Store::Remove(const std::string& kind, const std::string& key) {
    Run(database, "DELETE FROM entries WHERE kind = ? AND key = ?", {kind, key});
    return sqlite3_changes(database) > 0;
}

int64_t Store::NextNumber(const std::string& kind) {
    // The counter of a kind is itself an entry, under "number": absent reads as 0, so the first
    // call stores and returns 1. Reading and writing are two statements, so threads sharing the
    // store must take turns.
    const int64_t next = std::stoll(Get("number", kind).value_or("0")) + 1;
    Put("number", kind, std::to_string(next));
    return next;
}
