/*
 * Builds the scene objects of a player's body when the returned template is instantiated.
 * BuildPlayer first makes a labelled, hidden node for each point of the pose and hands them to a
 * new PoseFollower, which will move and show them. The hands come after that loop, since they are
 * placed from the elbow and wrist already in poseNodes.
 */
#include "gameframework/kit/body/PlayerTemplate.h"

#include "engine/core/Names.h"
#include "engine/physics/CircleCollider.h"
#include "gameframework/kit/body/PoseExtensionNode.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "pose/body/Pose.h"

using LabelKey = CustomLabel::Key;

namespace {

constexpr float hitRadius = 0.07f;    // of a fist or a knee, for a player who fills the picture
constexpr float handAtForearm = 1.3f; // the middle of the hand, where the wrist is 1

// Indexed by pose node like PoseConfig::kPoseNodeNames, so both must keep the order of Pose's
// indices, or a node gets another's label.
constexpr std::array<LabelKey, Pose::nodeNumber> nodeKeys {LabelKey::Nose, LabelKey::Chest,
    LabelKey::RightShoulder, LabelKey::RightElbow, LabelKey::RightWrist, LabelKey::LeftShoulder,
    LabelKey::LeftElbow, LabelKey::LeftWrist, LabelKey::RightHip, LabelKey::RightKnee, LabelKey::RightAnkle,
    LabelKey::LeftHip, LabelKey::LeftKnee, LabelKey::LeftAnkle, LabelKey::RightEye, LabelKey::LeftEye,
    LabelKey::RightEar, LabelKey::LeftEar};

constexpr bool IsLeg(int node) {
    return node == Pose::kLeftKneeNodeIndex || node == Pose::kRightKneeNodeIndex
        || node == Pose::kLeftAnkleNodeIndex || node == Pose::kRightAnkleNodeIndex;
}

void MakeHitting(SceneObject& object) {
    object.layer = LayerNamed("Pose");
    // The last label is the player's, as AddNode puts it there; the labels must be set before this
    // runs.
    object.tag = NameOf(object.Find<CustomLabel>()->labels.back());
    object.Add<CircleCollider>([](CircleCollider& collider) {
        collider.isTrigger = true;
        collider.SetRadius(hitRadius);
    });
}

template <class Node>
Node& AddNode(SceneObject& player, std::string_view name, LabelKey key, LabelKey playerKey) {
    SceneObject& object = player.Add(std::string(name));
    object.SetActive(false); // until it is seen
    object.Add<CustomLabel>().labels = {key, playerKey};
    return object.Add<Node>();
}

void AddHand(PoseFollower& follower, int elbow, int wrist, LabelKey key, LabelKey playerKey) {
    PoseExtensionNode& hand = AddNode<PoseExtensionNode>(follower.object(), NameOf(key), key, playerKey);
    hand.firstNode = follower.poseNodes[std::size_t(elbow)];
    hand.secondNode = follower.poseNodes[std::size_t(wrist)];
    // With the elbow at height 1 and the wrist at 0.8, 1.3 puts the hand at 0.74.
    hand.ratio = handAtForearm;
    MakeHitting(hand.object());
    // The follower raises this after moving its nodes, so the hand is worked out from the new
    // elbow and wrist.
    follower.onPoseNodePositionsUpdated.Subscribe(
        hand, [&hand](const auto&, const auto&) { hand.UpdatePosition(); });
}

PoseFollower& BuildPlayer(SceneObject& object, const PlayerOptions& options) {
    PoseFollower& follower = object.Add<PoseFollower>();
    for (int i = 0; i < Pose::nodeNumber; ++i) {
        PoseFollowerNode& node = AddNode<PoseFollowerNode>(
            object, PoseConfig::kPoseNodeNames[std::size_t(i)], nodeKeys[std::size_t(i)], options.player);
        // The position in poseNodes is the pose index, by which the follower and AddHand look
        // nodes up.
        follower.poseNodes.push_back(node);
        if (options.hitsWithLegs && IsLeg(i))
            MakeHitting(node.object());
    }
    if (options.hitsWithHands) {
        AddHand(follower, Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex, LabelKey::LeftHand,
            options.player);
        AddHand(follower, Pose::kRightElbowNodeIndex, Pose::kRightWristNodeIndex, LabelKey::RightHand,
            options.player);
    }
    return follower;
}

} // namespace

Template<PoseFollower> PlayerTemplate(const PlayerOptions& options) {
    // The options are captured by value, so the template can outlive the caller's.
    return {std::string(NameOf(options.player)),
        [options](SceneObject& object) -> PoseFollower& { return BuildPlayer(object, options); }};
}
