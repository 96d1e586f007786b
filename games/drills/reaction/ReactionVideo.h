#pragma once

#include "gameframework/videos/ScriptedVideo.h"
#include "gameframework/videos/VideoStage.h"

class HittableTarget;
class ScoreController;

namespace Reaction {

// How the reaction drill goes: hands hit targets, and leave the spiky ones alone.
class ReactionVideo : public ScriptedVideo {
public:
    // Set by the scene
    Ref<VideoStage> stage;
    bool isIntroduction = false; // then the player first finds the position, and is praised in the end

protected:
    Task<void> Play() override;

private:
    struct Hit {
        VideoStage::Side side;
        glm::vec2 position;
    };
    Task<void> Strike(Hit hit);
    Task<void> Celebrate();
    HittableTarget& AddTarget(glm::vec2 position) const;

    Ref<ScoreController> score_;
    int streak_ = 0;
};

void BuildReactionVideo(SceneObject& scene);
void BuildIntroductionVideo(SceneObject& scene); // the first thing that a new player sees

} // namespace Reaction
