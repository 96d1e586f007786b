#pragma once

#include "engine/storage/KeyValueDatabase.h"

// What this installation remembers: whole numbers, floats and texts by key. A value that was never set, or
// that is of another kind, reads as the one given. A value that cannot be stored gives an error line, and
// the game goes on.
class StoredSettings {
public:
    StoredSettings();

    int Integer(std::string_view key, int otherwise = 0);
    float Float(std::string_view key, float otherwise = 0);
    std::string Text(std::string_view key, std::string otherwise = {});
    bool Has(std::string_view key);

    void SetInteger(std::string_view key, int value);
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string value);

    void Delete(std::string_view key);
    void DeleteAll();

private:
    KeyValueDatabase database_;
};

// Those of the running World.
StoredSettings& Settings();
