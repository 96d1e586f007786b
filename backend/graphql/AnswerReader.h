#pragma once

#include "backend/graphql/Entities.h"
#include "backend/graphql/EntityStore.h"
#include "backend/graphql/Errors.h"
#include "backend/graphql/GQLClientEntityIdFactory.h"
#include "backend/graphql/ResultInfo.h"
#include "engine/storage/JsonRecord.h"

// Reads an answer in the shape of a result: the struct says which members there are, and which of them
// may be missing. Entities go to the store; what the result does not ask of them stays there as it was.
class AnswerReader {
public:
    explicit AnswerReader(EntityUpdate& update) : update_(update) {}

    template <class Record> KeptFields<Record> ReadFields(const Json& object) {
        return [&]<std::size_t... index>(std::index_sequence<index...>) {
            // In braces, for there the fields are read in their order.
            return KeptFields<Record> {
                Read<FieldType<Record, index>>(FindMember(object, FieldNames<Record>[index]))...};
        }(std::make_index_sequence<FieldCount<Record>>());
    }

    std::unordered_set<EntityId> TakeEntityIds() { return std::move(entityIds_); }

private:
    template <class Field> KeptField<Field> Read(const Json* value) {
        if (value)
            return ReadPresent<Field>(*value);
        if constexpr (IsOptional<Field> || IsSharedPointer<Field>)
            return {};
        else
            throw MissingValueError();
    }

    template <class Field> KeptField<Field> ReadPresent(const Json& value) {
        if constexpr (IsOptional<Field>)
            return ReadPresent<typename Field::value_type>(value);
        else if constexpr (IsVector<Field>)
            return ReadElements<typename Field::value_type>(value);
        else if constexpr (MadeFromEntity<Field>)
            return ReadEntity<Field>(value);
        else if constexpr (PlainObject<Field>)
            return ReadObject<Field>(value);
        else
            return FromJson<Field>(value);
    }

    template <class Element> std::vector<KeptField<Element>> ReadElements(const Json& array) {
        if (!array.is_array())
            throw JsonError("Expected a list");
        std::vector<KeptField<Element>> elements;
        for (const Json& element : array)
            elements.push_back(ReadPresent<Element>(element));
        return elements;
    }

    template <class Object> KeptFields<Object> ReadObject(const Json& object) {
        if (GetMember(object, "__typename") != Object::typeName)
            throw NotSupportedError();
        return ReadFields<Object>(object);
    }

    template <class Selection> EntityId ReadEntity(const Json& object) {
        using Entity = typename Selection::Entity;
        EntityId id = GQLClientEntityIdFactory::Parse(object);
        if (id.typeName != Entity::typeName)
            throw NotSupportedError();
        entityIds_.insert(id);
        const std::shared_ptr<const Entity> stored = update_.Find<Entity>(id);
        Entity entity = stored ? *stored : Entity {};
        ReadSelected<FieldOwner<Selection>>(object, entity);
        update_.Set(id, std::move(entity));
        return id;
    }

    template <class Selection, class Entity> void ReadSelected(const Json& object, Entity& entity);

    EntityUpdate& update_;
    std::unordered_set<EntityId> entityIds_;
};

// Outside of the class, so that it can be compiled once for a selection that many operations share.
template <class Selection, class Entity> void AnswerReader::ReadSelected(const Json& object, Entity& entity) {
    [&]<std::size_t... index>(std::index_sequence<index...>) {
        ((std::get<FieldIndex<Entity>(FieldNames<Selection>[index])>(FieldsOf(entity)) =
                 Read<FieldType<Selection, index>>(FindMember(object, FieldNames<Selection>[index]))),
            ...);
    }(std::make_index_sequence<FieldCount<Selection>>());
}
