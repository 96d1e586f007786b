#pragma once

#include "engine/core/Rect.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/ObjectAt.h"
#include "gameframework/kit/body/CustomLabel.h"

#include <array>

// Short ways to give the things of a minigame their physics.
namespace Bomblin {

inline Layers ToolLayer() { return LayerNamed("PartyTool"); }
inline Layers WallLayer() { return LayerNamed("PartyWall"); }

RigidBody& AddBody(SceneObject& object, float mass, float gravityScale = 1);
CircleCollider& AddCircle(SceneObject& object, float radius);
BoxCollider& AddBox(SceneObject& object, glm::vec2 size);
BoxCollider& AddWall(SceneObject& parent, const Rect& area); // unseen, on an object of its own

// A round, weightless body that does not turn, labelled with its player and hand.
struct ToolOptions {
    int playerIndex = 0;
    CustomLabel::Key hand = CustomLabel::Key::LeftHand;
    float mass = 1;
    float radius = 0.1f;
};
CircleCollider& MakeTool(SceneObject& object, const ToolOptions& options);

constexpr std::array bothHands {CustomLabel::Key::LeftHand, CustomLabel::Key::RightHand};

glm::vec2 PointOf(const Contact& contact); // its first one

} // namespace Bomblin
