#pragma once

#include "backend/generated/GameSessionTileInfo.h"
#include "engine/storage/Json.h"
#include "foundation/session/Session.h"
#include "foundation/settings/JumpGameRecords.h"

#include <optional>
#include <string>

namespace BunnyHop {

// None unless the text is exactly the name of a cause.
std::optional<BunnyHopEndCause> StringToJumpEndCause(std::string_view text);

JumpLevelRecord FromLocalSession(const Session& session);
JumpLevelRecord FromParseSession(const IGameSessionTileInfo& node); // what is missing reads as 0

Json GetAnalyticsProperties(const JumpLevelRecord& record);
std::string FormattedCompletionTime(const JumpLevelRecord& record); // "01:23", cut off

} // namespace BunnyHop
