#pragma once

#include <functional>
#include <string>

// Names an object of the backend: the type of the schema and the value of the object's field "id".
struct EntityId {
    std::string typeName;
    std::string value;

    bool operator==(const EntityId&) const = default;
};

template <> struct std::hash<EntityId> {
    std::size_t operator()(const EntityId& id) const {
        return std::hash<std::string>()(id.value) ^ std::hash<std::string>()(id.typeName);
    }
};
