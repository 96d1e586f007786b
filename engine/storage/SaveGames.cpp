#include "engine/storage/SaveGames.h"

#include "engine/core/DataFolder.h"
#include "engine/core/World.h"

#include <fmt/format.h>

SaveGames& Saved() { return World::Current().services.Get<SaveGames>(); }

SaveGames::SaveGames() : database_(DataFolder() / "savegames.db") {}

std::optional<Json> SaveGames::FindJson(std::string_view key) {
    const std::optional<StoredValue> value = database_.Find(key);
    return value ? std::optional(ParseJson(std::get<std::string>(*value))) : std::nullopt;
}

void SaveGames::SetJson(std::string_view key, const Json& json) {
    if (stillToSetAside_.contains(key))
        MoveAside(std::string(key));
    database_.Set(key, WriteJson(json));
}

void SaveGames::SetAside(std::string_view key) {
    stillToSetAside_.emplace(key);
    RunGuarded([&] { MoveAside(std::string(key)); });
}

void SaveGames::MoveAside(const std::string& key) {
    if (const std::optional<StoredValue> value = database_.Find(key)) {
        std::string newKey = key;
        for (int number = 1; database_.Find(newKey); ++number)
            newKey = fmt::format("{}.damaged-{}", key, number);
        database_.Set(newKey, *value);
        database_.Delete(key);
        Log(LogLevel::Error, fmt::format("The saved {} cannot be read. It is kept as {}.", key, newKey));
    }
    stillToSetAside_.erase(key);
}
