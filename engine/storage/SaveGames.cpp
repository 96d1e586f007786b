#include "engine/storage/SaveGames.h"

#include "engine/core/DataFolder.h"
#include "engine/core/World.h"

SaveGames& Saved() { return World::Current().services.Get<SaveGames>(); }

SaveGames::SaveGames() : database_(DataFolder() / "savegames.db") {}

std::optional<Json> SaveGames::FindJson(std::string_view key) {
    const std::optional<StoredValue> value = database_.Find(key);
    return value ? std::optional(ParseJson(std::get<std::string>(*value))) : std::nullopt;
}

void SaveGames::SetJson(std::string_view key, const Json& json) { database_.Set(key, WriteJson(json)); }
