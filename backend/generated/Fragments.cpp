/*
 * Writes the text of the shared fragments from the fields of the C++ selection structs, and
 * compiles the code that reads those structs. TextOfFields and TextOfField call each other, so a
 * field that is itself made from an entity gets a selection of its own.
 */
#include "backend/generated/Fragments.h"

#include <fmt/format.h>

#include <map>

// A backend may know documents by their hashes, so these fields keep their places. Later ones follow.
constexpr std::string_view firstFields =
    "objectId localId createdBy gameId startAt endAt score battleLeftScore "
    "battleRightScore hasVideo levelPath duration endCause fruits stars";

template <class Selection> static std::string TextOfFields();

// An optional is unwrapped first, so optional and plain fields give the same text.
template <class Field> static std::string TextOfField(std::string_view name) {
    if constexpr (IsOptional<Field>)
        return TextOfField<typename Field::value_type>(name);
    else if constexpr (MadeFromEntity<Field>)
        return fmt::format("{} {{ __typename {} ... on {} {{ id }} }}", name, TextOfFields<Field>(),
            Field::Entity::typeName);
    else
        return std::string(name);
}

template <class Selection> static std::string TextOfFields() {
    // A name missing from firstFields gets npos and sorts last, and equal keys keep the order they
    // were added in. For example, localId, at 9, comes before createdBy, at 17.
    std::multimap<std::size_t, std::string> texts; // by their places
    const Selection selection {};
    ForEachField(selection, [&]<class Field>(std::string_view name, const Field&) {
        texts.emplace(firstFields.find(name), TextOfField<Field>(name));
    });
    std::string text;
    for (const auto& [place, field] : texts)
        text += (text.empty() ? "" : " ") + field;
    return text;
}

std::string GameSessionTileInfo() {
    return fmt::format(
        " fragment GameSessionTileInfo on GameSession {{ {} }}", TextOfFields<IGameSessionTileInfo>());
}

std::string AdminUISessionTableRow() {
    return fmt::format(
        " fragment AdminUISessionTableRow on GameSession {{ {} }}", TextOfFields<IAdminUISessionTableRow>());
}

// The header declares these extern, so other files rely on the instantiations here to link.
template void AnswerReader::ReadSelected<IGameSessionTileInfo>(const Json&, GameSessionEntity&);
template void ResultFactory::Select(IGameSessionTileInfo&, const GameSessionEntity&) const;

template void AnswerReader::ReadSelected<IAdminUISessionTableRow>(const Json&, GameSessionEntity&);
template void ResultFactory::Select(IAdminUISessionTableRow&, const GameSessionEntity&) const;
