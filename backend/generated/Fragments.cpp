#include "backend/generated/Fragments.h"

template void AnswerReader::ReadSelected<IGameSessionTileInfo>(const Json&, GameSessionEntity&);
template void ResultFactory::Select(IGameSessionTileInfo&, const GameSessionEntity&) const;

template void AnswerReader::ReadSelected<IAdminUISessionTableRow>(const Json&, GameSessionEntity&);
template void ResultFactory::Select(IAdminUISessionTableRow&, const GameSessionEntity&) const;
