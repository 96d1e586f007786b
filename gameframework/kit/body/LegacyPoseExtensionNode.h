#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

class PoseFollowerNode;

// Like a PoseExtensionNode, for objects that need not be nodes, and moves another one by itself.
class LegacyPoseExtensionNode : public Component {
public:
    // Set by the scene
    Ref<SceneObject> firstReference;
    Ref<SceneObject> secondReference;
    Ref<SceneObject> target;
    float ratio = 1;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<PoseFollowerNode> firstNode_; // these may be missing
    Ref<PoseFollowerNode> secondNode_;
    Ref<PoseFollowerNode> targetNode_;
};
