#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

// Stays on a node, and says how far it reaches.
class PlayerCollider : public Component {
public:
    // Set by the scene
    Ref<SceneObject> poseNode;
    Ref<SceneObject> debugView; // may be missing
    float colliderRadius = 0;   // of the node; 0 leaves it as it is

protected:
    void OnStart() override;
    void OnFrame() override;
};
