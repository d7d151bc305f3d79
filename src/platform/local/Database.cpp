#include "Database.h"

#include "engine/base/Log.h"

#include <sqlite3.h>

namespace platform {

void Statement::End::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Statement::Statement(Database& database, sqlite3_stmt* statement) : database(database), statement(statement) {}

bool Statement::Next() {
    int result = sqlite3_step(statement.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) database.FailAsTold();
    database.reported.clear();
    return result == SQLITE_ROW;
}

std::string Statement::Text(int column) const {
    auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement.get(), column));
    return text ? std::string(text, sqlite3_column_bytes(statement.get(), column)) : std::string();
}

std::int64_t Statement::Number(int column) const { return sqlite3_column_int64(statement.get(), column); }

Statement Database::Ask(const char* question, Values values) {
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(Handle(), question, -1, &prepared, nullptr) != SQLITE_OK) FailAsTold();
    Statement statement(*this, prepared);
    int place = 0;
    for (auto& value : values) {
        ++place;
        auto* text = std::get_if<std::string_view>(&value);
        int result = text ? sqlite3_bind_text64(prepared, place, text->data() ? text->data() : "", text->size(),
                                                SQLITE_TRANSIENT, SQLITE_UTF8)
                          : sqlite3_bind_int64(prepared, place, std::get<std::int64_t>(value));
        if (result != SQLITE_OK) FailAsTold();
    }
    return statement;
}

void Database::Do(const char* change, Values values) {
    auto statement = Ask(change, values);
    while (statement.Next()) {}
    LockedOut(false);
}

void Database::LockedOut(bool value) {
    constexpr int millisecondsToWait = 250;
    lockedOut = value;
    sqlite3_busy_timeout(handle, lockedOut ? 0 : millisecondsToWait);
}

sqlite3* Database::Handle() {
    if (handle && sqlite3_get_autocommit(handle)) {
        int moved = 0;    // another game may have put the file aside, or somebody has deleted it
        sqlite3_file_control(handle, "main", SQLITE_FCNTL_HAS_MOVED, &moved);
        if (moved) Close();
        else if (damaged) PutAside();
    }
    if (!handle) Open();
    return handle;
}

void Database::Open() {
    std::error_code ignored;
    if (!path.empty()) std::filesystem::create_directories(path.parent_path(), ignored);
    int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    int result = sqlite3_open_v2(path.empty() ? ":memory:" : path.c_str(), &handle, flags, nullptr);
    LockedOut(lockedOut);
    // Without this, a game that still has a damaged old file open would delete the new file's log when it ends.
    int keep = 1;
    sqlite3_file_control(handle, "main", SQLITE_FCNTL_PERSIST_WAL, &keep);
    if (result == SQLITE_OK)
        result = sqlite3_exec(handle, "pragma journal_mode = wal; pragma synchronous = normal", {}, {}, {});
    if (result == SQLITE_OK) result = sqlite3_exec(handle, schema, nullptr, nullptr, nullptr);
    if (result == SQLITE_OK) return;
    try {
        FailAsTold();
    } catch (const Trouble&) {
        if (!damaged) Close();
        throw;
    }
}

void Database::Close() {
    sqlite3_close_v2(std::exchange(handle, nullptr));
    damaged = false;
}

void Database::PutAside() {
    auto beside = [](std::filesystem::path file, const std::string& ending) { return file += ending; };
    std::filesystem::path kept;
    for (int number = 1; kept.empty() || std::filesystem::exists(kept); ++number)
        kept = beside(path, ".damaged" + std::to_string(number));
    std::error_code problem, ignored;
    std::filesystem::rename(path, kept, problem);
    if (problem) Fail(path.string() + " is damaged and can't be put aside: " + problem.message());
    std::filesystem::rename(beside(path, "-wal"), beside(kept, "-wal"), ignored);
    std::filesystem::remove(beside(path, "-shm"), ignored);
    Close();
    engine::LogError("[Database] " + path.string() + " is damaged. It is kept as " + kept.string() +
                     ", and a new one begins");
}

void Database::Fail(const std::string& problem) {
    if (std::exchange(reported, problem) != problem) engine::LogError("[Database] " + problem);
    throw Trouble(engine::Failure::Database, problem);
}

void Database::FailAsTold() {
    int code = sqlite3_errcode(handle) & 0xff;
    damaged = code == SQLITE_CORRUPT || code == SQLITE_NOTADB;
    if (code == SQLITE_BUSY) LockedOut(true);
    Fail(path.string() + ": " + sqlite3_errmsg(handle));
}

Transaction::~Transaction() {
    if (database.handle && !sqlite3_get_autocommit(database.handle))
        sqlite3_exec(database.handle, "rollback", nullptr, nullptr, nullptr);
}

}    // namespace platform
