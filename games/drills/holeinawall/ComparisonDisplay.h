#pragma once

#include "engine/scene/SceneObject.h"

class Pose;
class PoseComparison;
class PoseVisualizer;
class TextRenderer;

namespace Tarn::HoleInAWall {

struct CoachPoseConfig;

// For developers: the coach's pose, the player's, the player's as it was turned to fit, and what each part of
// the body has scored, to the left of these.
class ComparisonDisplay : public Component {
public:
    void HidePoses() const;
    void ShowCoach(const CoachPoseConfig& config) const;
    void ShowResult(const PoseComparison& comparison, const Pose& pose) const;

protected:
    void OnCreated() override;

private:
    PoseVisualizer& AddVisualizer(float y) const;

    Ref<PoseVisualizer> coachPoseVisualizer_;
    Ref<PoseVisualizer> playerPoseVisualizer_;
    Ref<PoseVisualizer> matchingPoseVisualizer_;
    Ref<TextRenderer> scores_;
};

} // namespace Tarn::HoleInAWall
