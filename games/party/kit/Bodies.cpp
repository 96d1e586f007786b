/*
 * Builds the physics of minigame objects out of small steps: walls and tools use the same helpers
 * as single objects do, and add a layer, and for tools labels, on top.
 */
#include "games/party/kit/Bodies.h"

#include "games/party/core/Players.h"

namespace Bomblin {

RigidBody& AddBody(SceneObject& object, float mass, float gravityScale) {
    return object.Add<RigidBody>([=](RigidBody& body) {
        body.mass = mass;
        body.gravityScale = gravityScale;
    });
}

CircleCollider& AddCircle(SceneObject& object, float radius) {
    return object.Add<CircleCollider>([=](CircleCollider& collider) { collider.SetRadius(radius); });
}

BoxCollider& AddBox(SceneObject& object, glm::vec2 size) {
    return object.Add<BoxCollider>([=](BoxCollider& collider) { collider.SetSize(size); });
}

// The object stands at the centre of the area and the box takes the area's size. It gets a
// collider but no body.
BoxCollider& AddWall(SceneObject& parent, const Rect& area) {
    SceneObject& object = AddObjectAt(parent, "Wall", area.center());
    object.layer = WallLayer();
    return AddBox(object, area.size());
}

CircleCollider& MakeTool(SceneObject& object, const ToolOptions& options) {
    object.layer = ToolLayer();
    // HasLabel and IsHand recognise a tool by these labels.
    object.Add<CustomLabel>().labels = {options.hand, PlayerKey(options.playerIndex)};
    RigidBody& body = AddBody(object, options.mass, 0);
    body.canTurn = false;
    body.isFast = true;
    return AddCircle(object, options.radius);
}

glm::vec2 PointOf(const Contact& contact) {
    // Without contact points the other object's position stands in.
    return contact.points.empty() ? glm::vec2(contact.other->transform().position())
                                  : contact.points.front().position;
}

} // namespace Bomblin
