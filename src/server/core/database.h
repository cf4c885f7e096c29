/*
 * Gives the server typed access to one SQLite file. Rows, Row and Run turn their arguments into
 * variants and hand them to Execute, which binds them to the question marks in order. What comes
 * back is a copy, free of the statement. Errors arrive as exceptions: a busy database and a
 * damaged one have types of their own, so that callers can try again or bring back a copy.
 */
#pragma once

#include "server/local_server.h"

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Vandrel::Server {

// Another process holds the database: the request may be tried again.
class DatabaseBusy : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// The file isn't what it was when it was written.
class DatabaseDamaged : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class DatabaseRow {
public:
    using Cell = std::variant<std::monostate, std::int64_t, double, std::string>;

    // The getters convert nothing: a column out of range or a cell of another type, NULL included,
    // throws. Ask IsNull first where a column may be NULL.
    bool IsNull(int column) const { return _cells.at(column).index() == 0; }
    std::int64_t Integer(int column) const { return std::get<std::int64_t>(_cells.at(column)); }
    const std::string& Text(int column) const { return std::get<std::string>(_cells.at(column)); }

private:
    friend class Database;
    std::vector<Cell> _cells;
};

// One SQLite file, used by one thread at a time. Statements are string literals with ? for every value that comes from
// outside, and are compiled once.
class Database {
public:
    explicit Database(const std::string& file);
    ~Database();
    // A second owner would finalize the statements and close the connection twice.
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    void Script(const char* statements);

    template <class... A>
    std::vector<DatabaseRow> Rows(const char* statement, const A&... values) {
        return Execute(statement, {Parameter(values)...});
    }

    template <class... A>
    std::optional<DatabaseRow> Row(const char* statement, const A&... values) {
        // All rows are fetched and only the first is kept, so a query that may match many should
        // limit itself.
        auto rows = Execute(statement, {Parameter(values)...});
        return rows.empty() ? std::nullopt : std::optional(std::move(rows.front()));
    }

    // How many rows were changed.
    template <class... A>
    int Run(const char* statement, const A&... values) {
        Execute(statement, {Parameter(values)...});
        // SQLite counts only INSERT, UPDATE and DELETE. After a BEGIN or COMMIT this is still the
        // number from an earlier statement.
        return Changes();
    }

private:
    using Argument = std::variant<std::monostate, std::int64_t, double, std::string_view>;

    static Argument Parameter(std::nullptr_t) { return {}; }
    static Argument Parameter(bool value) { return std::int64_t(value); }
    static Argument Parameter(int value) { return std::int64_t(value); }
    static Argument Parameter(std::int64_t value) { return value; }
    static Argument Parameter(double value) { return value; }
    // Without this overload a literal would choose bool, since a pointer converts to that before
    // it converts to a string class, and 1 would be stored.
    static Argument Parameter(const char* value) { return std::string_view(value); }
    static Argument Parameter(const std::string& value) { return std::string_view(value); }
    static Argument Parameter(std::string_view value) { return value; }

    std::vector<DatabaseRow> Execute(const char* statement, std::initializer_list<Argument> values);
    sqlite3_stmt* Compiled(const char* statement);
    int Changes() const;
    [[noreturn]] void Fail(int code, const char* statement) const;

    std::string _file;
    sqlite3* _database = nullptr;
    std::unordered_map<const char*, sqlite3_stmt*> _compiled;
};

// Everything until Commit, or nothing.
class Transaction {
public:
    explicit Transaction(Database& database, bool writes);
    ~Transaction();
    void Commit();

private:
    Database& _database;
    bool _open = true;
};

}  // namespace Vandrel::Server
