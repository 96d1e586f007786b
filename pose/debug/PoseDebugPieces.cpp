/*
 * Hangs test pieces on the detected player and ball, each a scene object with something to draw
 * and a follower component. The followers share one detection manager and one picture rectangle.
 * All pieces are children of the given parent, so the caller can show or hide them together.
 */
#include "pose/debug/PoseDebugPieces.h"

#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Look.h"
#include "pose/body/Pose.h"
#include "pose/followers/InGameBallFlowFollower.h"
#include "pose/followers/PlayerKnob.h"
#include "pose/followers/PlayerPatch.h"
#include "pose/followers/PlayerStick.h"

// Above the pose overlay, which the debug scene gives order 1.
static constexpr int inFrontOfPicture = 2;

static void AddShape(SceneObject& object, const ShapeLook& look) {
    object.Add<ShapeRenderer>([&](ShapeRenderer& shape) {
        shape.order = inFrontOfPicture;
        shape.look = look;
    });
}

void AddPoseDebugPieces(
    SceneObject& parent, Ref<CvDetectionManager> detectionManager, Ref<UIRectangle> pictureRect) {
    // Generic because these followers share the member names; the ring's follower calls its
    // rectangle frameRectTransform and is set up by hand.
    const auto wear = [&](auto& piece) {
        piece.cvDetectionManager = detectionManager;
        piece.videoFrameRect = pictureRect;
    };
    for (const auto& [elbow, wrist] : {std::pair(Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex),
             std::pair(Pose::kRightElbowNodeIndex, Pose::kRightWristNodeIndex)}) {
        SceneObject& glove = parent.Add("Glove");
        AddShape(glove, {.kind = ShapeKind::Ellipse, .color = Look::sun.WithAlpha(0.7f)});
        // The init captures copy the structured bindings, which some compilers don't let a lambda
        // capture by reference.
        glove.Add<PlayerKnob>([&, elbow = elbow, wrist = wrist](PlayerKnob& knob) {
            wear(knob);
            knob.startNodeIndex = elbow;
            knob.endNodeIndex = wrist;
            knob.knobRatio = 1.3f;
        });
    }

    SceneObject& armour = parent.Add("Armour");
    AddShape(armour, {.color = Look::record.WithAlpha(0.5f), .cornerRadius = 0.2f});
    armour.Add<PlayerPatch>([&](PlayerPatch& patch) {
        wear(patch);
        // As weights these add up to 1 and give the point halfway between the chest and the middle
        // of the hips: heights of 1.4 and 1.0 make 1.2.
        patch.originDefinition = {{Pose::kChestNodeIndex, 0.5f}, {Pose::kLeftHipNodeIndex, 0.25f},
            {Pose::kRightHipNodeIndex, 0.25f}};
        patch.xEndDefinition = patch.originDefinition;
        // Adds the vector from the right to the left shoulder to the origin; the two new weights
        // cancel out, so the sum stays 1.
        patch.xEndDefinition.insert(patch.xEndDefinition.end(),
            {{Pose::kLeftShoulderNodeIndex, 1}, {Pose::kRightShoulderNodeIndex, -1}});
        // The origin plus the vector from mid-hips to chest: with the chest at 1.4 and the hips at
        // 1.0 it lies at 2.1 - 0.5 = 1.6.
        patch.yEndDefinition = {{Pose::kChestNodeIndex, 1.5f}, {Pose::kLeftHipNodeIndex, -0.25f},
            {Pose::kRightHipNodeIndex, -0.25f}};
        patch.scaleStrategy = PlayerPatch::ScaleStrategy::ScaleWithXY;
        patch.rotateStrategy = PlayerPatch::RotateStrategy::RotateWithY;
    });

    parent.Add("Sword", [&](SceneObject& sword) {
        LineRenderer& line = sword.Add<LineRenderer>();
        line.order = inFrontOfPicture;
        line.SetColor(Look::lime);
        line.casing = 0.01f;
        line.casingColor = Look::ink;
        sword.Add<PlayerStick>([&](PlayerStick& stick) {
            wear(stick);
            stick.startNodeIndex = Pose::kRightElbowNodeIndex;
            stick.endNodeIndex = Pose::kRightWristNodeIndex;
            stick.startRatio = 1.3f;
            stick.endRatio = 3;
            stick.lineRenderer = line;
        });
    });

    SceneObject& ring = parent.Add("Ring");
    AddShape(ring,
        {.kind = ShapeKind::Ellipse, .color = transparent, .outline = 0.02f, .outlineColor = Look::lime});
    ring.Find<ShapeRenderer>()->size = glm::vec2(0.28f);
    ring.Add<InGameBallFlowFollower>([&](InGameBallFlowFollower& follower) {
        follower.cvDetectionManager = detectionManager;
        follower.frameRectTransform = pictureRect;
    });
}
