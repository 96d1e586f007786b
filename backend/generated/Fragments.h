#pragma once

#include "backend/generated/AdminUISessionTableRow.h"
#include "backend/generated/GameSessionTileInfo.h"
#include "backend/graphql/AnswerReader.h"
#include "backend/graphql/ResultFactory.h"

// The selections that several documents share: their texts, and the code that reads them, compiled once.

// " fragment GameSessionTileInfo on GameSession { objectId localId ... }", for the end of a document.
std::string GameSessionTileInfo();
std::string AdminUISessionTableRow();

extern template void AnswerReader::ReadSelected<IGameSessionTileInfo>(const Json&, GameSessionEntity&);
extern template void ResultFactory::Select(IGameSessionTileInfo&, const GameSessionEntity&) const;

extern template void AnswerReader::ReadSelected<IAdminUISessionTableRow>(const Json&, GameSessionEntity&);
extern template void ResultFactory::Select(IAdminUISessionTableRow&, const GameSessionEntity&) const;
