#include "engine/storage/KeyValueDatabase.h"

#include "engine/core/Log.h"
#include "engine/core/Threads.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <utility>

namespace {

// One command with its parameters, run once.
class Statement {
public:
    Statement(sqlite3* database, const char* command) : database_(database) {
        Check(sqlite3_prepare_v2(database, command, -1, &statement_, nullptr));
    }
    ~Statement() { sqlite3_finalize(statement_); }
    Statement(const Statement&) = delete;
    Statement& operator=(const Statement&) = delete;

    void Bind(int offset, std::string_view text) {
        Check(sqlite3_bind_text64(statement_, offset, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8));
    }
    void Bind(int index, std::int64_t number) { Check(sqlite3_bind_int64(statement_, index, number)); }
    void Bind(int position, double number) { Check(sqlite3_bind_double(statement_, position, number)); }

    // True if there is a row to read.
    bool Run() {
        const int result = sqlite3_step(statement_);
        if (result != SQLITE_ROW && result != SQLITE_DONE)
            Check(result);
        return result == SQLITE_ROW;
    }

    StoredValue Read() const {
        switch (sqlite3_column_type(statement_, 0)) {
        case SQLITE_INTEGER:
            return std::int64_t(sqlite3_column_int64(statement_, 0));
        case SQLITE_FLOAT:
            return sqlite3_column_double(statement_, 0);
        default:
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, 0));
            return std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(statement_, 0)));
        }
    }

private:
    void Check(int result) const {
        if (result == SQLITE_OK)
            return;
        const char* file = sqlite3_db_filename(database_, "main");
        throw StorageError(fmt::format("{}: {}", file ? file : "", sqlite3_errmsg(database_)));
    }

    sqlite3* database_;
    sqlite3_stmt* statement_ = nullptr;
};

} // namespace

KeyValueDatabase::KeyValueDatabase(std::filesystem::path path) : path_(std::move(path)) {
    int result = Open(path_, Access::Shared);
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) {
        SetAside();
        result = Open(path_, Access::Shared);
    }
    if (result != SQLITE_OK) // a full disk has no room for the file through which programs share access
        result = Open(path_, Access::Exclusive);
    if (result != SQLITE_OK) {
        Log(LogLevel::Error,
            fmt::format("{} cannot be used: {}. Values are forgotten at the end.", path_.string(),
                sqlite3_errmsg(database_)));
        Open(":memory:", Access::Exclusive);
    }
}

KeyValueDatabase::~KeyValueDatabase() { sqlite3_close(database_); }

static int CheckPages(sqlite3* database) {
    bool isSound = false;
    const auto readAnswer = [](void* sound, int, char** columns, char**) {
        *static_cast<bool*>(sound) = std::string_view(columns[0]) == "ok";
        return 0;
    };
    const int result = sqlite3_exec(database, "PRAGMA quick_check(1)", readAnswer, &isSound, nullptr);
    return result == SQLITE_OK && !isSound ? SQLITE_CORRUPT : result;
}

int KeyValueDatabase::Open(const std::filesystem::path& file, Access access) {
    sqlite3_close(database_);
    sqlite3_open(file.c_str(), &database_);
    sqlite3_busy_timeout(database_, 1000);
    if (access == Access::Exclusive)
        sqlite3_exec(database_, "PRAGMA locking_mode = EXCLUSIVE", nullptr, nullptr, nullptr);
    const int result = sqlite3_exec(database_,
        "PRAGMA journal_mode = WAL;"
        "PRAGMA synchronous = NORMAL;"
        "PRAGMA wal_autocheckpoint = 0;" // see TidyLog
        "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY, value NOT NULL) WITHOUT ROWID;",
        nullptr, nullptr, nullptr);
    return result == SQLITE_OK ? CheckPages(database_) : result;
}

void KeyValueDatabase::SetAside() {
    sqlite3_close(std::exchange(database_, nullptr));
    std::filesystem::path place = path_;
    for (int number = 1; std::filesystem::exists(place); ++number)
        place = fmt::format("{}.damaged-{}", path_.string(), number);
    for (const char* part : {"", "-wal"}) {
        std::error_code isMissing;
        std::filesystem::rename(path_.string() + part, place.string() + part, isMissing);
    }
    Log(LogLevel::Error, fmt::format("{} is damaged. It is kept as {}.", path_.string(), place.string()));
}

std::optional<StoredValue> KeyValueDatabase::Find(std::string_view key) {
    std::lock_guard lock(mutex_);
    Statement statement(database_, "SELECT value FROM entries WHERE key = ?");
    statement.Bind(1, key);
    return statement.Run() ? std::optional(statement.Read()) : std::nullopt;
}

void KeyValueDatabase::Set(std::string_view key, const StoredValue& value) {
    std::lock_guard lock(mutex_);
    Statement statement(database_, "REPLACE INTO entries VALUES (?, ?)");
    statement.Bind(1, key);
    std::visit([&](const auto& bound) { statement.Bind(2, bound); }, value);
    statement.Run();
    CountChange();
}

void KeyValueDatabase::Delete(std::string_view key) {
    std::lock_guard lock(mutex_);
    Statement statement(database_, "DELETE FROM entries WHERE key = ?");
    statement.Bind(1, key);
    statement.Run();
    CountChange();
}

void KeyValueDatabase::DeleteAll() {
    std::lock_guard lock(mutex_);
    Statement(database_, "DELETE FROM entries").Run();
    CountChange();
}

void KeyValueDatabase::InTransaction(const std::function<void()>& change) {
    std::lock_guard lock(mutex_);
    Statement(database_, "SAVEPOINT change").Run();
    try {
        change();
        Statement(database_, "RELEASE change").Run();
    } catch (...) {
        // This fails if the library has rolled back by itself, as it does on a full disk.
        sqlite3_exec(database_, "ROLLBACK TO change; RELEASE change", nullptr, nullptr, nullptr);
        throw;
    }
}

// Takes what is in the log back into the file, and waits for the disk. Changes go on meanwhile.
static void TidyLog(const std::filesystem::path& path) {
    sqlite3* database = nullptr;
    sqlite3_open(path.c_str(), &database);
    sqlite3_wal_checkpoint_v2(database, nullptr, SQLITE_CHECKPOINT_PASSIVE, nullptr, nullptr);
    sqlite3_close(database);
}

void KeyValueDatabase::CountChange() {
    if (++changeCount_ % 500 == 0)
        RunOnWorker([path = path_] { TidyLog(path); });
}
