#pragma once

#include "engine/async/ReactiveProperty.h"
#include "games/pong/input/VidirIrorPoseNodeFollower.h"
#include "games/pong/setup/VidirIrorSetupView.h"

class AspectRatioFitter;
class GroupOpacity;
class ShapeImage;

namespace VidirIror {

// Sees that the player stands in the middle of the picture, and which hand is raised to play with.
class VidirIrorSetupBodyAndHandView : public VidirIrorSetupView {
public:
    enum class Action { Next, Close, ConnectionError };
    enum class Stage { WaitForValidPose, WaitForValidHand, Ready };

    AsyncMessageBroker<Action> actions;

    std::vector<Ref<VidirIrorPoseNodeFollower>> poseNodeFollowers; // set by the scene: right, then left

    // Fractions of the camera's picture
    glm::vec2 setupRectCenter {0.5f, 0.5f}, setupRectSize {0.5f, 1};
    float validHandHeight = 0.15f; // above its middle

    // Numbers of poses
    int validPoseRequirement = 5;  // in all, not in a row
    int validHandRequirement = 10; // by which one hand must lead the other

    // The height is less for players who are small, and only the higher hand counts, if it is seen.
    bool fitsThePlayer = false;

    float defaultDim = 0.1f, readyDim = 0.5f;
    float stageTransitionDuration = 0.3f, transitionToCompleteDelay = 0.6f;

    Stage stage() const { return stage_.value(); }

private:
    void OnCreated() override;
    void Build() override;
    void AddMessages();
    void OnPresented(const CancellationToken& presentation) override;
    void OnBack() override { actions.Publish(Action::Close); }
    void OnFrame() override;
    void OnDestroyed() override;

    void ValidatePoseIfNeeded(const PoseDetection& detection);
    void ValidateHandIfNeeded(const PoseDetection& detection);
    void StageChanged(Stage newStage);
    Task<void> CompleteAsync(CancellationToken presentation);
    Task<void> CheckForError(CancellationToken presentation);
    Task<void> HandleDevelopmentKeys(CancellationToken presentation);

    ReactiveProperty<Stage> stage_;
    int validPoseCount_ = 0, validLeftHandCount_ = 0, validRightHandCount_ = 0;
    std::size_t validHand_ = 0;
    float handLineHeight_ = 0; // above the picture's middle, as a fraction of it
    CancellationToken presented_;

    Ref<AspectRatioFitter> picture_;
    Ref<ShapeImage> dimmer_, handMark_;
    Ref<UIRectangle> handLine_;               // with all that stands at the height to be passed
    std::vector<Ref<GroupOpacity>> messages_; // one for each stage
};

} // namespace VidirIror
