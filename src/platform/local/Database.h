#pragma once

#include "engine/base/Task.h"

#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

struct sqlite3;
struct sqlite3_stmt;

namespace platform {

// Thrown when the work of a task fails. The task then reports this failure and problem.
struct Trouble : std::runtime_error {
    Trouble(engine::Failure failure, const std::string& problem) : runtime_error(problem), failure(failure) {}
    engine::Failure failure;
};

class Database;

// The answer to one question, row by row.
class Statement {
public:
    bool Next();    // goes on to the next row, if there is one
    std::string Text(int column) const;
    std::int64_t Number(int column) const;

private:
    friend class Database;
    Statement(Database& database, sqlite3_stmt* statement);
    struct End {
        void operator()(sqlite3_stmt*) const;
    };
    Database& database;
    std::unique_ptr<sqlite3_stmt, End> statement;
};

// One file that several running games can use at the same moment. It is opened when it is first needed, and again
// after a failure. What goes wrong is logged and thrown as Trouble. A damaged file is kept beside a new one.
// A file that somebody keeps locked is waited for once, not at every call.
class Database {
public:
    using Values = std::initializer_list<std::variant<std::int64_t, std::string_view>>;

    Database(std::filesystem::path path, const char* schema) : path(std::move(path)), schema(schema) {}
    ~Database() { Close(); }
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // The values take the places of the question marks, in order.
    Statement Ask(const char* question, Values values = {});
    void Do(const char* change, Values values = {});

private:
    friend class Statement;
    friend class Transaction;
    sqlite3* Handle();    // opens the file when it has to
    void Open();
    void Close();
    void PutAside();
    void LockedOut(bool value);
    [[noreturn]] void Fail(const std::string& problem);
    [[noreturn]] void FailAsTold();    // with what SQLite says about the last call

    std::filesystem::path path;
    const char* schema;
    sqlite3* handle = nullptr;
    bool damaged = false;
    bool lockedOut = false;    // waiting for the file was in vain, and no change has got through since
    std::string reported;      // the problem that was logged last, so that a lasting one is logged once
};

// Changes that are made together, or not at all when it ends without Commit. Others wait meanwhile.
class Transaction {
public:
    explicit Transaction(Database& database) : database(database) { database.Do("begin immediate"); }
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;
    void Commit() { database.Do("commit"); }

private:
    Database& database;
};

}    // namespace platform
