#pragma once

#include "backend/generated/AdminUISessionTableRow.h"
#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/AnswerReader.h"
#include "backend/graphql/ResultFactory.h"

// The selections that several documents share: their text, and the code that reads them, compiled once.

#define GAME_SESSION_TILE_INFO                                                                               \
    " fragment GameSessionTileInfo on GameSession { objectId localId createdBy { __typename objectId ... "   \
    "on User { id } } gameId startAt endAt score battleLeftScore battleRightScore hasVideo levelPath "       \
    "duration endCause fruits stars }"

#define ADMIN_UI_SESSION_TABLE_ROW                                                                           \
    " fragment AdminUISessionTableRow on GameSession { objectId localId createdBy { __typename objectId "    \
    "... on User { id } } gameId startAt endAt score battleLeftScore battleRightScore hasVideo duration }"

extern template void AnswerReader::ReadSelected<IGameSessionTileInfo>(const Json&, GameSessionEntity&);
extern template void ResultFactory::Select(IGameSessionTileInfo&, const GameSessionEntity&) const;

extern template void AnswerReader::ReadSelected<IAdminUISessionTableRow>(const Json&, GameSessionEntity&);
extern template void ResultFactory::Select(IAdminUISessionTableRow&, const GameSessionEntity&) const;
