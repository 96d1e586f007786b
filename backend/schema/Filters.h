/*
 * Builds the filter types of the schema's classes from comparisons for single values,
 * RelationFilterOf for references to other classes, and FilterOf, which joins them for the fields
 * of one class. Where maps each kind of field in EntityFields.h to its comparison type, and
 * FILTERS_OF applies that map, so a field added there can be filtered by without a change here. A
 * filter is a tree of these types, as deep as its references and combinations go.
 */
#pragma once // not used by the application yet

#include "backend/schema/EntityFields.h"
#include "backend/schema/Inputs.h"
#include "backend/schema/Values.h"

// What lists can be filtered by.
namespace GraphQLCodeGen::Types {

// --- Values

template <class Value> struct Comparisons {
    // Held directly, so Value itself must be able to be unset: numbers pass an optional float, as
    // a plain one could not be left out.
    Value equalTo;
    Value notEqualTo;
    Value lessThan;
    Value lessThanOrEqualTo;
    Value greaterThan;
    Value greaterThanOrEqualTo;
    List<Value> in;
    List<Value> notIn;
    std::optional<bool> exists;
};

struct Subqueries {
    Object<SelectInput> inQueryKey;
    Object<SelectInput> notInQueryKey;
};

struct Patterns {
    Text matchesRegex;
    Text options;
};

struct TextSearch {
    Object<TextInput> text;
};

struct Containment {
    List<Any> containedBy;
    List<Any> contains;
};

struct IdWhereInput : Joined<Comparisons<Text>, Subqueries> {};
struct StringWhereInput : Joined<Comparisons<Text>, Patterns, TextSearch, Subqueries> {};
struct NumberWhereInput : Joined<Comparisons<std::optional<float>>, Subqueries> {};
struct DateWhereInput : Joined<Comparisons<Any>, Subqueries> {};
struct BytesWhereInput : Joined<Comparisons<Any>, Subqueries> {};
struct FileWhereInput : Joined<Comparisons<Any>, Patterns, Subqueries> {};
struct ArrayWhereInput : Joined<Comparisons<Any>, Containment, Subqueries> {};

struct BooleanWhereInput {
    std::optional<bool> equalTo;
    std::optional<bool> notEqualTo;
    std::optional<bool> exists;
    Object<SelectInput> inQueryKey;
    Object<SelectInput> notInQueryKey;
};

// Has the operators of Comparisons, but wraps single values in Object while the lists hold
// KeyValueInput itself. Comparisons has one Value for both and cannot say that.
struct ObjectWhereInput {
    Object<KeyValueInput> equalTo;
    Object<KeyValueInput> notEqualTo;
    List<KeyValueInput> in;
    List<KeyValueInput> notIn;
    Object<KeyValueInput> lessThan;
    Object<KeyValueInput> lessThanOrEqualTo;
    Object<KeyValueInput> greaterThan;
    Object<KeyValueInput> greaterThanOrEqualTo;
    std::optional<bool> exists;
    Object<SelectInput> inQueryKey;
    Object<SelectInput> notInQueryKey;
};

struct GeoPointWhereInput {
    std::optional<bool> exists;
    Object<GeoPointInput> nearSphere;
    std::optional<float> maxDistance;
    std::optional<float> maxDistanceInRadians;
    std::optional<float> maxDistanceInMiles;
    std::optional<float> maxDistanceInKilometers;
    Object<WithinInput> within;
    Object<GeoWithinInput> geoWithin;
};

struct PolygonWhereInput {
    std::optional<bool> exists;
    Object<GeoIntersectsInput> geoIntersects;
};

// --- Classes

template <class Entity> struct FilterOf;

// Filters through a reference: have takes a whole filter of the other class, which can go through
// references of its own. Role refers to itself, so Object must accept a type that is not complete
// yet.
template <class Entity> struct RelationFilterOf {
    Object<FilterOf<Entity>> have;
    Object<FilterOf<Entity>> haveNot;
    std::optional<bool> exists;
};

// See EntityFields.h.
struct Where {
    using Text = Object<StringWhereInput>;
    using RequiredText = Text;
    using Date = Object<DateWhereInput>;
    using JsonObject = Object<ObjectWhereInput>;
    using Number = Object<NumberWhereInput>;
    using RequiredNumber = Number;
    using Boolean = Object<BooleanWhereInput>;
    template <class Entity> using Pointer = Object<RelationFilterOf<Entity>>;
    // Whether a reference is required makes no difference to a filter, and a relation is filtered
    // like a pointer.
    template <class Entity> using RequiredPointer = Pointer<Entity>;
    template <class Entity> using Relation = Pointer<Entity>;
};

struct CommonFilters {
    Object<IdWhereInput> objectId;
    Object<DateWhereInput> createdAt;
    Object<DateWhereInput> updatedAt;
    Object<ObjectWhereInput> ACL;
};

// Filter is the very type that this becomes a part of, still incomplete at that point, so List
// must allow that too.
template <class Filter> struct Combinations {
    Object<IdWhereInput> id;
    List<Filter> OR;
    List<Filter> AND;
    List<Filter> NOR;
};

#define FILTERS_OF(Entity)                                                                                   \
    template <>                                                                                              \
    struct FilterOf<Entity> : Joined<CommonFilters, Entity##Fields<Where>, Combinations<FilterOf<Entity>>> { \
    };                                                                                                       \
    using Entity##WhereInput = FilterOf<Entity>;                                                             \
    using Entity##RelationWhereInput = RelationFilterOf<Entity>;

// Joins RoleFields into a filter and names it RoleWhereInput, with RoleRelationWhereInput for
// references to a role. The names are pasted, so the argument must match a struct in
// EntityFields.h exactly.
FILTERS_OF(Role)
FILTERS_OF(Session)
FILTERS_OF(User)
FILTERS_OF(GameSession)
FILTERS_OF(GameSessionMapping)
FILTERS_OF(JumpRopeGameInfo)
FILTERS_OF(JumpRopeUserInfo)
FILTERS_OF(KioskGameSession)
FILTERS_OF(Survey)
#undef FILTERS_OF

} // namespace GraphQLCodeGen::Types
