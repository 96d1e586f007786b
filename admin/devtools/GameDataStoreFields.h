#pragma once

#include <string>
#include <string_view>
#include <vector>

// A field of the GameDataStore, for the tools that reach them by their names.
struct GameDataStoreField {
    std::string name;
    std::string typeName;
    std::string value;       // as it was when the list was made: "True", "7"
    bool isEditable = false; // a number, a text or a flag
    bool* flag = nullptr;    // if it is one
};

std::vector<GameDataStoreField> GameDataStoreFields(); // in the order of their declaration

bool& GameDataStoreFlag(std::string_view name); // throws if there is no such flag

inline std::string FlagText(bool flag) { return flag ? "True" : "False"; }
