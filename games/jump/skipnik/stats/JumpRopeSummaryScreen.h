#pragma once

#include "engine/core/DateTime.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <array>
#include <chrono>
#include <vector>

namespace JumpRope {

// What each player has done in a game.
class JumpRopeSummaryScreen : public Component {
public:
    struct JumpStats {
        int characterIndex = 0;
        int jumpCount = 0;
        float calorie = 0;
        std::chrono::milliseconds duration {0};
    };

    struct SinglePanel {
        Ref<SceneObject> slot; // for the animal
        Ref<Label> jumpCountLabel;
        Ref<Label> calorieLabel;
        Ref<Label> timeLabel; // may be missing
    };

    static Template<JumpRopeSummaryScreen> StandardTemplate(ConfigRef config);

    // Set by the template
    ConfigRef gameConfig;
    std::array<SinglePanel, 3> panels; // for one player alone, then for each of two
    std::vector<Ref<SceneObject>> onePlayerObjects;
    std::vector<Ref<SceneObject>> twoPlayerObjects;
    std::vector<Ref<Label>> dateLabels;
    Ref<Button> closeButton;
    Ref<EffectSequence> transitionController; // as it appears

    void Initialize(const std::vector<JumpStats>& stats, const DateTime& startDateTime); // of one or two
    Task<void> Play();                                                                   // until it is closed

private:
    void Populate(const JumpStats& stats, const SinglePanel& panel) const;
};

} // namespace JumpRope
