#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/jump/detection/JumpTouchArea.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/Pose.h"

#include <memory>
#include <vector>

namespace BunnyHop {

// Reads jumps by geometry. It learns the height at which the chest rests, as a trimmed mean of its recent
// heights, and keeps a trigger a jump's height above that.
class CollisionBasedJumpDetector : public Component {
public:
    // Set by the scene
    Ref<Label> text; // shows the resting height; may be missing
    Ref<CvDetectionManager> cvDetectionManager;
    int slotCount = 60;          // heights that are remembered
    int selectionRangeStart = 6; // the first rank of them that counts, from 1 for the lowest
    int selectionRangeEnd = 26;  // one past the last
    Ref<PoseFollower> poseFollower;
    Ref<SceneObject> chest;
    Ref<JumpTouchArea> jumpTouchArea;
    float jumpingHeight = 0.2f; // metres

    Event<> onJumpDetected; // only once it is initialized

    bool initialized() const { return std::ssize(chestYCoordinates_) == slotCount; }
    float averageY() const;

protected:
    void OnStart() override;

private:
    void PlaceTouchArea(const std::shared_ptr<Pose>& pose, glm::vec2 frameSize);

    std::vector<float> chestYCoordinates_; // a ring buffer
    std::size_t nextSlot_ = 0;
};

// A detector for the player whom a follower follows. It gives the follower's chest a collider.
CollisionBasedJumpDetector& AddCollisionJumpDetector(
    SceneObject& parent, PoseFollower& follower, float jumpingHeight);

} // namespace BunnyHop
