/*
 * Converts between the JSON object of an entity and its EntityId, accepting just the types listed
 * in ExpectEntityType.
 */
#include "backend/graphql/GQLClientEntityIdFactory.h"

#include "backend/graphql/Entities.h"
#include "backend/graphql/Errors.h"

static void ExpectEntityType(std::string_view typeName) {
    for (const std::string_view known : {GameSessionEntity::typeName, UserEntity::typeName,
             SurveyEntity::typeName, JumpRopeGameInfoEntity::typeName})
        if (typeName == known)
            return;
    throw NotSupportedError();
}

EntityId GQLClientEntityIdFactory::Parse(const Json& object) {
    if (GetMember(object, "__typename").is_null())
        throw NotSupportedError();
    const auto typeName = ReadMember<std::string>(object, "__typename");
    ExpectEntityType(typeName);
    // Checked after the type, so an object of an unknown type throws NotSupportedError even when
    // its id is missing too.
    if (GetMember(object, "id").is_null())
        throw MissingValueError("id");
    return {typeName, ReadMember<std::string>(object, "id")};
}

std::string GQLClientEntityIdFactory::Format(const EntityId& id) {
    // Refuses the same types as Parse, so what is written can be read back.
    ExpectEntityType(id.typeName);
    return WriteJson({{"__typename", id.typeName}, {"id", id.value}});
}
