#include "engine/storage/StoredSettings.h"

#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

StoredSettings& Settings() { return World::Current().services.Get<StoredSettings>(); }

StoredSettings::StoredSettings() : database_(DataFolder() / "settings.db") {}

template <class T> static T Find(KeyValueDatabase& database, std::string_view key, T otherwise) {
    RunGuarded([&] {
        const std::optional<StoredValue> value = database.Find(key);
        if (value && std::holds_alternative<T>(*value))
            otherwise = std::get<T>(*value);
    });
    return otherwise;
}

int StoredSettings::Integer(std::string_view key, int otherwise) {
    return static_cast<int>(Find<std::int64_t>(database_, key, otherwise));
}

float StoredSettings::Float(std::string_view key, float otherwise) {
    return static_cast<float>(Find<double>(database_, key, otherwise));
}

std::string StoredSettings::Text(std::string_view key, std::string otherwise) {
    return Find<std::string>(database_, key, std::move(otherwise));
}

bool StoredSettings::Has(std::string_view key) {
    bool isStored = false;
    RunGuarded([&] { isStored = database_.Find(key).has_value(); });
    return isStored;
}

void StoredSettings::SetInteger(std::string_view key, int value) {
    RunGuarded([&] { database_.Set(key, std::int64_t(value)); });
}

void StoredSettings::SetFloat(std::string_view key, float value) {
    RunGuarded([&] { database_.Set(key, double(value)); });
}

void StoredSettings::SetText(std::string_view key, std::string value) {
    RunGuarded([&] { database_.Set(key, std::move(value)); });
}

void StoredSettings::Delete(std::string_view key) {
    RunGuarded([&] { database_.Delete(key); });
}

void StoredSettings::DeleteAll() {
    RunGuarded([&] { database_.DeleteAll(); });
}
