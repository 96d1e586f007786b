#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

#include <vector>

class PoseFollower;

// Shows what belongs to the players while somebody is seen.
class PoseAffiliation : public Component {
public:
    // Set by the scene
    std::vector<Ref<PoseFollower>> poseFollowers;
    std::vector<Ref<SceneObject>> players;

    int ValidPoseCount() const; // players that are seen

protected:
    void OnFrame() override;
};
