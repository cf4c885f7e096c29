/*
 * Runs SQL on one SQLite connection and turns its failures into exceptions that callers can tell
 * apart. A statement is compiled at its first use, then kept and bound anew for each call; its
 * rows are copied out before it is reset, so results outlive it. Transaction brackets several such
 * calls and rolls back unless Commit succeeded.
 */
#include "core/database.h"

#include <sqlite3.h>
#include <sys/stat.h>

namespace Vandrel::Server {

Database::Database(const std::string& file) : _file(file) {
    // NOMUTEX leaves out SQLite's own lock on the connection, so callers must see to it that only
    // one thread uses it at a time.
    int code = sqlite3_open_v2(file.c_str(), &_database, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    try {
        if (code != SQLITE_OK) Fail(code, "opening it");
        sqlite3_busy_timeout(_database, 5000);
        chmod(file.c_str(), S_IRUSR | S_IWUSR);  // the files beside it take over its rights
        // With a write-ahead log, what was committed outlives the death of the process without waiting for the disk each time.
        Script("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;");
    } catch (...) {
        // The destructor doesn't run when a constructor throws. Closing waits until here because
        // Fail still reads its message from the connection.
        sqlite3_close(_database);
        throw;
    }
}

Database::~Database() {
    // Statements go first: sqlite3_close refuses to close a connection that still has some.
    for (auto& [text, statement] : _compiled) sqlite3_finalize(statement);
    sqlite3_close(_database);
}

void Database::Script(const char* statements) {
    int code = sqlite3_exec(_database, statements, nullptr, nullptr, nullptr);
    if (code != SQLITE_OK) Fail(code, statements);
}

sqlite3_stmt* Database::Compiled(const char* statement) {
    // The key is the address, not the text. A buffer filled with other SQL later would get the
    // statement compiled for its first content, hence literals only. After a failed compilation
    // the entry stays null and the next call tries again.
    auto& compiled = _compiled[statement];
    if (!compiled) {
        int code = sqlite3_prepare_v3(_database, statement, -1, SQLITE_PREPARE_PERSISTENT, &compiled, nullptr);
        if (code != SQLITE_OK) Fail(code, statement);
    }
    return compiled;
}

std::vector<DatabaseRow> Database::Execute(const char* text, std::initializer_list<Argument> values) {
    sqlite3_stmt* statement = Compiled(text);
    // Runs on exceptions too. A statement left in the middle would hold its read lock, and its
    // bindings would point to strings that are gone.
    struct Reset {
        sqlite3_stmt* statement;
        ~Reset() {
            sqlite3_reset(statement);
            sqlite3_clear_bindings(statement);
        }
    } reset{statement};

    int index = 0;
    for (const Argument& value : values) {
        ++index;
        if (auto integer = std::get_if<std::int64_t>(&value)) {
            sqlite3_bind_int64(statement, index, *integer);
        } else if (auto real = std::get_if<double>(&value)) {
            sqlite3_bind_double(statement, index, *real);
        } else if (auto string = std::get_if<std::string_view>(&value)) {
            // SQLITE_STATIC makes no copy, as the caller's strings last until Execute returns. A
            // view without data would bind NULL, so it becomes empty text. An argument that
            // matches no branch stays unbound, which SQLite reads as NULL.
            sqlite3_bind_text(statement, index, string->data() ? string->data() : "", static_cast<int>(string->size()), SQLITE_STATIC);
        }
    }

    std::vector<DatabaseRow> rows;
    int code;
    while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
        DatabaseRow row;
        for (int column = 0; column < sqlite3_column_count(statement); ++column) {
            switch (sqlite3_column_type(statement, column)) {
                case SQLITE_INTEGER: row._cells.emplace_back(std::int64_t(sqlite3_column_int64(statement, column))); break;
                case SQLITE_FLOAT: row._cells.emplace_back(sqlite3_column_double(statement, column)); break;
                case SQLITE_NULL: row._cells.emplace_back(); break;
                default: {
                    auto bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
                    row._cells.emplace_back(std::string(bytes, sqlite3_column_bytes(statement, column)));
                }
            }
        }
        rows.push_back(std::move(row));
    }
    if (code != SQLITE_DONE) Fail(code, text);
    return rows;
}

int Database::Changes() const { return sqlite3_changes(_database); }

void Database::Fail(int code, const char* statement) const {
    // Extended codes carry the primary one in the low byte: 517 & 0xff is 5, SQLITE_BUSY.
    const int kind = code & 0xff;
    std::string why = std::string(sqlite3_errmsg(_database)) + " in: " + statement;
    if (kind == SQLITE_READONLY) why = "it is write-protected";
    if (kind == SQLITE_FULL) why = "the disk is full";
    const int fault = sqlite3_system_errno(_database);
    if ((kind == SQLITE_IOERR || kind == SQLITE_CANTOPEN) && fault != 0) why = std::strerror(fault);
    const std::string message = "the player data in " + _file + ": " + why;
    switch (kind) {
        case SQLITE_BUSY: throw DatabaseBusy(message);
        case SQLITE_NOTADB:
        case SQLITE_CORRUPT: throw DatabaseDamaged(message);
        case SQLITE_READONLY:
        case SQLITE_FULL:
        case SQLITE_IOERR:
        case SQLITE_CANTOPEN: throw CannotKeepData(message);
        default: throw std::runtime_error(message);
    }
}

Transaction::Transaction(Database& database, bool writes) : _database(database) {
    if (writes) {
        // Takes the write lock at the start, so a wait for another process happens here and not
        // halfway, when a reader turns writer.
        _database.Run("BEGIN IMMEDIATE");
    } else {
        _database.Run("BEGIN");
    }
}

Transaction::~Transaction() {
    if (!_open) return;
    try {
        _database.Run("ROLLBACK");
    } catch (const std::exception&) {
        // SQLite has already rolled back by itself.
    }
}

void Transaction::Commit() {
    _database.Run("COMMIT");
    // Stays true when COMMIT throws, so the destructor still rolls back.
    _open = false;
}

}  // namespace Vandrel::Server
