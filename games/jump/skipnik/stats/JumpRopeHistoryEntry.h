#pragma once

#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <array>
#include <string>

namespace JumpRope {

// One game in the history.
class JumpRopeHistoryEntry : public Component {
public:
    static Template<JumpRopeHistoryEntry> StandardTemplate(ConfigRef config);

    // Set by the template
    ConfigRef gameConfig;
    std::array<Ref<SceneObject>, 3> slots; // for one player's animal, then for each of two
    Ref<Label> jumpCountLabel;
    Ref<Label> calorieLabel;
    Ref<Label> startTimeLabel;
    Ref<Label> durationLabel;

    // The second id is empty for one player.
    void Initialize(const std::string& characterId0, const std::string& characterId1, int jumpCount,
        float calories, const DateTime& startTime, const DateTime& endTime);
    void InstantiateCharacter(const std::string& id, SceneObject& slot) const;
};

} // namespace JumpRope
