#pragma once

#include "backend/graphql/EntityId.h"
#include "engine/core/Fields.h"

#include <cstdint>
#include <optional>
#include <tuple>
#include <unordered_set>
#include <vector>

// What is left of an answer when its entities are in the store: ids in their places. From it and any
// later snapshot of the store the result can be made again.
//
// Results are plain structs. A struct that is made from an entity names its class (`Entity`), and picks
// fields by name; any other object of an answer tells its type of the schema (`typeName`).

template <class T>
concept MadeFromEntity = requires { typename T::Entity; };
template <class T>
concept PlainObject = requires { T::typeName; } && !MadeFromEntity<T>;

template <class Record> struct KeptFieldsOf;

template <class Field> struct KeptFieldOf {
    using Type = Field;
};
template <MadeFromEntity Field> struct KeptFieldOf<Field> {
    using Type = EntityId;
};
template <PlainObject Field> struct KeptFieldOf<Field> : KeptFieldsOf<Field> {};
template <class Field> struct KeptFieldOf<std::optional<Field>> {
    using Type = std::optional<typename KeptFieldOf<Field>::Type>;
};
template <class Field> struct KeptFieldOf<std::vector<Field>> {
    using Type = std::vector<typename KeptFieldOf<Field>::Type>;
};

template <class Field> using KeptField = typename KeptFieldOf<Field>::Type;

template <class Fields> struct KeptTuple;
template <class... Fields> struct KeptTuple<std::tuple<Fields&...>> {
    using Type = std::tuple<KeptField<Fields>...>;
};

template <class Record> struct KeptFieldsOf {
    using Type = typename KeptTuple<decltype(FieldsOf(std::declval<Record&>()))>::Type;
};

template <class Record> using KeptFields = typename KeptFieldsOf<Record>::Type;

template <class Result> struct ResultInfo {
    KeptFields<Result> data;
    std::unordered_set<EntityId> entityIds; // all that the answer told of
    std::uint64_t version = 0;              // that of the store with this answer in it

    ResultInfo WithVersion(std::uint64_t otherVersion) const { return {data, entityIds, otherVersion}; }
};
