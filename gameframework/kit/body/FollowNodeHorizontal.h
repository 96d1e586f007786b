#pragma once // not used by the application yet

#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"

class Collider;
class RigidBody;

// Pushes its body to the side on which a node is, up to the edge of the picture.
class FollowNodeHorizontal : public Component {
public:
    // Set by the scene
    Ref<SceneObject> inputNode;
    Ref<RigidBody> rigidBody;
    Ref<Collider> collider;
    float minXDisplacementThreshold = 0.2f; // nearer to the middle, nothing happens
    float xVelocity = 20;
    float yPosition = 0;

    // As if the node pressed keys: A on the left, D on the right.
    bool GetInput(Key key) const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void StayInside();
};
