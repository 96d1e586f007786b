#pragma once

#include "backend/graphql/EntityId.h"
#include "engine/storage/Json.h"

// Reads the id of an entity from its object in an answer, and writes one as such an object.
namespace GQLClientEntityIdFactory {

EntityId Parse(const Json& object);
std::string Format(const EntityId& id);

} // namespace GQLClientEntityIdFactory
