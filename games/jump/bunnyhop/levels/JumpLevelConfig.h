#pragma once

#include "engine/render/Color.h"
#include "foundation/content/AssetReference.h"
#include "foundation/settings/JumpGameRecords.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace BunnyHop {

enum class JumpTimerType { CountUp, CountDown };

// What a run needs for so many stars.
struct JumpScoringScheme {
    float stars = 0;
    float completionTime = 0; // at most
    int fruits = 0;           // at least

    bool operator==(const JumpScoringScheme&) const = default;
};

struct JumpLevelConfig {
    JumpTimerType timerType = JumpTimerType::CountUp;
    bool autoScroll = false;
    float autoScrollPosition = 0;
    float autoScrollVelocity = 0;
    std::string id; // by which sessions and records know the level
    std::string name;
    AssetReferencePtr levelGrid; // gives a Template<JumpLevelGrid>
    float timeLimit = 0;
    std::vector<JumpScoringScheme> scoringScheme; // the easiest first
    int totalFruitCount = 0;

    // Those of the last scheme that is met before the first that is missed.
    float CalculateStars(BunnyHopEndCause endCause, float completionTime, int noOfFruit) const;
    // The next whole star to aim for, if there is one.
    std::optional<JumpScoringScheme> GetNextLevelScoringScheme(
        const std::optional<JumpLevelRecord>& record) const;
};

using LevelRef = std::shared_ptr<const JumpLevelConfig>;

struct JumpLevelSeries {
    std::string seriesName;
    std::vector<LevelRef> levels;

    // None after the last; the first after one that is not in the series.
    LevelRef NextLevel(const LevelRef& level) const;
};

} // namespace BunnyHop
