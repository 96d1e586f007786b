#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "games/rhythm/notes/TouchBar.h"
#include "games/rhythm/tutorial/GameTutorialController.h"
#include "games/rhythm/tutorial/TutorialEvents.h"

#include <vector>

namespace Rhythm {

// Drawn hands show the rings while the player's own don't count; then it is the player's turn.
class CatchTutorialController : public GameTutorialController {
public:
    // Set by the scene
    Ref<SceneObject> tutorialSection;
    Ref<Label> bottomInstruction;
    Ref<GroupOpacity> bottomInstructionSection;
    Ref<GroupOpacity> darkFrameCover;
    std::vector<Ref<TouchBar>> leftTouchBars; // three, from the top
    std::vector<Ref<TouchBar>> rightTouchBars;
    Ref<TouchBar> centerTouchBar;
    AudioClips voiceOverClips; // ten
    Ref<AudioSource> audioSource;
    Ref<Animator> handsAnimator;

    void TurnOn() override;
    std::vector<Ref<TouchBar>> AllTouchBars() const; // but for the one in the centre

protected:
    Script CreateInMusicEvents() const override;

private:
    void ResetUI();
};

} // namespace Rhythm
