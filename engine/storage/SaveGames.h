#pragma once

#include "engine/storage/JsonRecord.h"
#include "engine/storage/KeyValueDatabase.h"

#include <set>

// Records of progress by key, each replaced whole. One that cannot be read is an error, and not the same
// as none: whoever took it for none would write over it.
//
//     struct Wallet { std::int32_t coins = 0; };
//     Wallet wallet = Saved().Find<Wallet>("wallet").value_or(Wallet());
//     Saved().Set("wallet", wallet);
class SaveGames {
public:
    SaveGames();

    // JsonError or StorageError if it cannot be read.
    template <class Record> std::optional<Record> Find(std::string_view key) {
        const std::optional<Json> json = FindJson(key);
        return json ? std::optional(FromJson<Record>(*json)) : std::nullopt;
    }

    // StorageError if it cannot be written. The one that was there then stays.
    template <class Record> void Set(std::string_view key, const Record& record) {
        SetJson(key, ToJson(record));
    }

    void Delete(std::string_view key) { database_.Delete(key); }

    // For a record that cannot be read: it is kept under another key, which an error line names. If even that
    // fails, the key is not written until it has worked.
    void SetAside(std::string_view key);

    // All that the function saves is stored, or nothing, however the program ends.
    void InTransaction(const std::function<void()>& change) { database_.InTransaction(change); }

private:
    std::optional<Json> FindJson(std::string_view key);
    void SetJson(std::string_view key, const Json& json);
    void MoveAside(const std::string& key);

    KeyValueDatabase database_;
    std::set<std::string, std::less<>> stillToSetAside_;
};

// Those of the running World.
SaveGames& Saved();
