#pragma once

namespace Rhythm {

// The names are part of reports.
enum class GameSetupStatusValue { NotStarted, NoNeed, Started, Succeed };

struct GameSetupStatus {
    GameSetupStatusValue poseSetupStatus = GameSetupStatusValue::NotStarted;
    GameSetupStatusValue actionSetupStatus = GameSetupStatusValue::NotStarted;
};

} // namespace Rhythm
