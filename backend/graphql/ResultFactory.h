#pragma once

#include "backend/graphql/ClientError.h"
#include "backend/graphql/Entities.h"
#include "backend/graphql/EntityStore.h"
#include "backend/graphql/Errors.h"
#include "backend/graphql/ResultInfo.h"
#include "engine/storage/JsonRecord.h"

// Makes results from what was kept of their answers, with the entities as they are in the store, or as they
// were in a snapshot. What an entity refers to, such as the user who played, is taken as it is now.
class ResultFactory {
public:
    explicit ResultFactory(const EntityStore& entityStore)
        : ResultFactory(entityStore, entityStore.currentSnapshot()) {}
    ResultFactory(const EntityStore& entityStore, EntitySnapshot snapshot)
        : entityStore_(entityStore), snapshot_(std::move(snapshot)) {}

    template <class Result> std::shared_ptr<const Result> Create(const ResultInfo<Result>& info) const {
        return std::make_shared<const Result>(CreateRecord<Result>(info.data));
    }

private:
    template <class Record> Record CreateRecord(const KeptFields<Record>& kept) const {
        Record record {};
        [&]<std::size_t... index>(std::index_sequence<index...>) {
            (Set(std::get<index>(FieldsOf(record)), std::get<index>(kept)), ...);
        }(std::make_index_sequence<FieldCount<Record>>());
        return record;
    }

    template <class Selection> Selection CreateFromEntity(const EntityId& id) const {
        using Entity = typename Selection::Entity;
        if (id.typeName != Entity::typeName)
            throw NotSupportedError();
        const std::shared_ptr<const Entity> entity = snapshot_.Find<Entity>(id);
        if (!entity)
            throw ClientException({});
        Selection selection {};
        ResultFactory(entityStore_).Select<FieldOwner<Selection>>(selection, *entity);
        return selection;
    }

    template <class Selection, class Entity> void Select(Selection& selection, const Entity& entity) const;

    template <class Field, class Kept> void Set(Field& field, const Kept& kept) const {
        if constexpr (IsOptional<Field>) {
            if (kept)
                Set(field.emplace(), *kept);
        } else if constexpr (IsOptional<Kept>) {
            if (!kept)
                throw MissingValueError(); // an entity may lack what this result needs
            Set(field, *kept);
        } else if constexpr (IsVector<Field>) {
            for (const auto& element : kept)
                Set(field.emplace_back(), element);
        } else if constexpr (MadeFromEntity<Field>) {
            field = CreateFromEntity<Field>(kept);
        } else if constexpr (PlainObject<Field>) {
            field = CreateRecord<Field>(kept);
        } else {
            field = kept;
        }
    }

    const EntityStore& entityStore_;
    const EntitySnapshot snapshot_;
};

// Outside of the class, so that it can be compiled once for a selection that many operations share.
template <class Selection, class Entity>
void ResultFactory::Select(Selection& selection, const Entity& entity) const {
    [&]<std::size_t... index>(std::index_sequence<index...>) {
        (Set(std::get<index>(FieldsOf(selection)),
             std::get<FieldIndex<Entity>(FieldNames<Selection>[index])>(FieldsOf(entity))),
            ...);
    }(std::make_index_sequence<FieldCount<Selection>>());
}
