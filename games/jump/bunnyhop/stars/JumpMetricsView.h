#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/text/ZULocalizedString.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"
#include "progression/PostGameSummary.h"

#include <optional>

namespace BunnyHop {

// A line with fruit and time: what was reached, or what the next star takes.
class JumpMetricsView : public Component {
public:
    // Set by the template
    Ref<ZULocalizedString> starZULocalizedString; // takes "starCount"; may be missing
    Ref<Label> starText;                          // may be missing
    Ref<Label> fruitText;
    Ref<Label> timeText;
    ReactiveProperty<bool> showStarText {false};
    ReactiveProperty<bool> showTotalFruitText {false};

    ReactiveProperty<float> stars {0};
    ReactiveProperty<int> fruit {0};
    ReactiveProperty<int> totalFruit {0};
    ReactiveProperty<int> time {0}; // seconds

    void UpdateByRecord(const JumpLevelConfig& level, const std::optional<JumpLevelRecord>& record);
    void UpdateByScoringScheme(const JumpScoringScheme& scheme);
    void UpdateByGameResult(const BunnyHopGameResult& result);

protected:
    void OnStart() override;

private:
    void ShowFruit();
};

struct MetricsOptions {
    bool isGoal = false; // says "Next star:" first, and leaves out the level's total
    float size = Look::headingText;
    Color color = white;
    glm::vec2 position {0}; // from the middle of the parent
};

JumpMetricsView& AddMetrics(ElementParent parent, const MetricsOptions& options);

} // namespace BunnyHop
