#pragma once

#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"

#include <vector>

class ARGameCore;
class PoseBox;
class PoseCircle;
class TwoPlayerAreaTransform;

// Knows where a player is, by the boxes and circles on the same object, so that no target comes there.
class AvoidPoseController : public Component {
public:
    // Set by the scene
    Ref<ARGameCore> gameCore;
    bool avoidPoseBox = true;
    bool avoidPoseCircle = true;
    bool shiftsCirclesLikeBoxes = false; // else they go the way of the targets

    std::vector<Rect> GetAllBoxBounds() const;
    std::vector<Rect> GetAllCircleBounds() const;
    std::vector<Rect> GetAllBounds() const;
    bool OverLapWithTargets(const std::vector<Rect>& targets) const;
    float AreaWidth() const; // of the camera's picture in the world

protected:
    void OnStart() override;

private:
    std::vector<Ref<PoseBox>> poseBoxes_;
    std::vector<Ref<PoseCircle>> poseCircles_;
    Ref<TwoPlayerAreaTransform> transformer_; // without one, nothing is avoided
};
