#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"
#include "pose/comparison/PoseComparison.h"

class ARGameCore;
class Label;
class PoseDetection;

// For the developers: X takes the player's pose after a countdown, and from then on shows how well the player
// repeats it.
class FollowPose : public Component {
public:
    // Set by the scene
    Ref<ARGameCore> gameCore;
    Ref<Label> countDownText;
    Ref<Label> headSimilarityText;
    Ref<Label> leftArmSimilarityText;
    Ref<Label> rightArmSimilarityText;
    Ref<Label> leftLegSimilarityText;
    Ref<Label> rightLegSimilarityText;
    Ref<Label> overallScoreText;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    enum class State { Idle, Capturing, Comparing };

    void HandlePose(const PoseDetection& detection);
    void CountDown();
    void ShowSimilarities() const;

    State state_ = State::Idle;
    float timeRemaining_ = 0; // seconds
    std::shared_ptr<Pose> lastCapturedPose_;
    PoseComparison poseComparison_;
};
