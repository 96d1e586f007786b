#pragma once

#include "engine/storage/JsonRecord.h"
#include "engine/storage/KeyValueDatabase.h"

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

private:
    std::optional<Json> FindJson(std::string_view key);
    void SetJson(std::string_view key, const Json& json);

    KeyValueDatabase database_;
};

// Those of the running World.
SaveGames& Saved();
