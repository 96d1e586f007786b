#pragma once

#include "engine/storage/StorageError.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

struct sqlite3;

using StoredValue = std::variant<std::int64_t, double, std::string>;

// Values by key, in a file. A value outlives the program, however that ends, as soon as the call has
// returned. That takes a fraction of a millisecond, since the library only appends to a log; a worker tidies
// that up from time to time, and waits for the disk. For any thread.
class KeyValueDatabase {
public:
    // Never fails, so that the program starts: a damaged file is set aside, and where none can be written
    // the values last as long as this object. Either gives an error line.
    explicit KeyValueDatabase(std::filesystem::path path);
    ~KeyValueDatabase();
    KeyValueDatabase(const KeyValueDatabase&) = delete;
    KeyValueDatabase& operator=(const KeyValueDatabase&) = delete;

    // These throw StorageError.
    std::optional<StoredValue> Find(std::string_view key);
    void Set(std::string_view key, const StoredValue& value);
    void Delete(std::string_view key);
    void DeleteAll();

    // All changes that the function makes are stored, or none: also if it throws, or the program is killed.
    // Other threads wait meanwhile. Transactions may nest.
    void InTransaction(const std::function<void()>& change);

private:
    enum class Access { Shared, Exclusive };

    int Open(const std::filesystem::path& file, Access access); // the library's result code
    void SetAside();
    void CountChange();

    std::filesystem::path path_;
    std::recursive_mutex mutex_;
    sqlite3* database_ = nullptr;
    int changeCount_ = 0;
};
