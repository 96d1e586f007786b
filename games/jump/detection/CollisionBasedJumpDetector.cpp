/*
 * An update of the pose puts the chest's height into a ring of recent heights and, if a body was
 * found, moves the trigger box to a jump's height above their trimmed mean. The box reports when
 * the chest enters it, and OnStart passes that on once the ring is full. AddCollisionJumpDetector
 * builds the box, the chest's collider and the detector, and links them.
 */
#include "games/jump/detection/CollisionBasedJumpDetector.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Collider.h"
#include "engine/text/NumberText.h"
#include "gameframework/kit/body/PoseFollowerNode.h"

#include <algorithm>

namespace BunnyHop {

constexpr float pictureHeight = 2; // world units
constexpr float bodyMetres = 1.7f;

void CollisionBasedJumpDetector::OnStart() {
    jumpTouchArea->onJumpDetected.Subscribe(*this, [this] {
        if (initialized())
            onJumpDetected.Raise();
    });
    poseFollower->onPoseNodePositionsUpdated.Subscribe(*this,
        [this](const std::shared_ptr<Pose>& pose, glm::vec2 frameSize) { PlaceTouchArea(pose, frameSize); });
}

float CollisionBasedJumpDetector::averageY() const {
    std::vector<float> heights = chestYCoordinates_;
    std::ranges::sort(heights);
    float sum = 0;
    // Ranks count from 1, hence the index rank - 1. With the defaults, ranks 6 to 25 of 60 are
    // summed and divided by 20, which leaves out the 5 lowest and the 35 highest heights.
    for (int rank = selectionRangeStart; rank < selectionRangeEnd && rank <= std::ssize(heights); ++rank)
        sum += heights[std::size_t(rank - 1)];
    return sum / float(selectionRangeEnd - selectionRangeStart);
}

void CollisionBasedJumpDetector::PlaceTouchArea(const std::shared_ptr<Pose>& pose, glm::vec2 frameSize) {
    // The ring grows by one slot at a time up to slotCount. Without a pose the slot isn't passed,
    // so the next update overwrites this height.
    if (nextSlot_ == chestYCoordinates_.size())
        chestYCoordinates_.push_back(0);
    chestYCoordinates_[nextSlot_] = chest->transform().position().y;
    if (!pose || !pose->estBox)
        return;
    nextSlot_ = (nextSlot_ + 1) % std::size_t(slotCount);

    const float restingHeight = averageY();
    if (text)
        text->SetText(FixedText(restingHeight, 2));

    const float bodyHeight = pictureHeight / frameSize.y * float(pose->estBox->height);
    glm::vec3 position = jumpTouchArea->transform().position();
    // For a body 1 unit high and a jump of 0.2 m this adds 0.2 / 1.7, about 0.12 units.
    position.y = restingHeight + bodyHeight * jumpingHeight / bodyMetres;
    jumpTouchArea->transform().SetPosition(position);
}

CollisionBasedJumpDetector& AddCollisionJumpDetector(
    SceneObject& parent, PoseFollower& follower, float jumpingHeight) {
    static constexpr float chestRadius = 0.005f;
    static constexpr glm::vec2 areaSize(8, 2); // wherever the player stands, however high the jump is

    SceneObject& chest = follower.poseNodes[Pose::kChestNodeIndex]->object();
    // A second detector for the same follower shares the collider that the first one added.
    if (!chest.Find<Collider>())
        chest.Add<CircleCollider>([](CircleCollider& collider) {
            collider.isTrigger = true;
            collider.SetRadius(chestRadius);
        });

    SceneObject& object = parent.Add("CollisionJumpDetector");
    SceneObject& area = object.Add("JumpTouchArea");
    area.Add<BoxCollider>([](BoxCollider& collider) {
        constexpr float solverSkin = 0.01f; // around every polygon
        collider.isTrigger = true;
        collider.SetSize(areaSize);
        // The centre is 1 + 0.005 + 0.01 up, so the chest's circle touches the box when its own
        // centre reaches the object's height.
        collider.SetOffset(
            {0, areaSize.y / 2 + chestRadius + solverSkin}); // it begins at the object's height
    });
    JumpTouchArea& touchArea = area.Add<JumpTouchArea>();
    touchArea.chest = chest;

    return object.Add<CollisionBasedJumpDetector>([&](CollisionBasedJumpDetector& detector) {
        detector.cvDetectionManager = follower.cvDetectionManager;
        detector.poseFollower = follower;
        detector.chest = chest;
        detector.jumpTouchArea = touchArea;
        detector.jumpingHeight = jumpingHeight;
    });
}

} // namespace BunnyHop
