/*
 * Lists the fields of the GameDataStore with names, types and values as text. The texts are
 * copies, but a flag also carries a pointer into the store, through which GameDataStoreFlag hands
 * out the living value.
 */
#include "admin/devtools/GameDataStoreFields.h"

#include "engine/core/Fields.h"
#include "engine/core/Names.h"
#include "foundation/settings/GameDataStore.h"

#include <fmt/format.h>

template <class Value>
constexpr bool isEditable = std::is_arithmetic_v<Value> || std::is_same_v<Value, std::string>;

// A type that fits none of the first three cases needs a size(), or this does not compile.
template <class Value> static std::string ValueText(const Value& value) {
    if constexpr (std::is_same_v<Value, bool>)
        return FlagText(value);
    else if constexpr (isEditable<Value>)
        return fmt::format("{}", value);
    else if constexpr (std::is_same_v<Value, glm::vec2>)
        return fmt::format("({}, {})", value.x, value.y);
    else
        return fmt::format("{} entries", value.size());
}

std::vector<GameDataStoreField> GameDataStoreFields() {
    std::vector<GameDataStoreField> fields;
    ForEachField(GameDataStore::instance(), [&]<class Value>(std::string_view name, Value& value) {
        fields.push_back(
            {std::string(name), std::string(TypeName<Value>()), ValueText(value), isEditable<Value>});
        // Decided at compile time, since the address of another type would not convert to bool*.
        if constexpr (std::is_same_v<Value, bool>)
            fields.back().flag = &value;
    });
    return fields;
}

bool& GameDataStoreFlag(std::string_view name) {
    // The list is temporary, but the reference stays valid because it leads to the store's own
    // field.
    for (const GameDataStoreField& field : GameDataStoreFields())
        if (field.name == name && field.flag)
            return *field.flag;
    throw std::invalid_argument(fmt::format("GameDataStore has no flag \"{}\"", name));
}
