#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <string>
#include <vector>

class ActivityBase;
class AudioClip;
class CvDetectionManager;
class GameSetupBox;
class Pose;
class PoseDetection;
class PoseNode;
class UIRectangle;

// Gets the players ready for a game, in stages that follow each other: each player finds a place in a box on
// the screen, the rule of the game is shown, the seconds are counted down. A game may add steps of its own.
//
// Stages only go forward, one by one. Whoever sets another one, such as Completed, ends this course.
class GameSetupViewModel : public ViewModel {
public:
    enum class SetupStage {
        Initializing,
        CustomSecondarySetupPreStep,
        CustomMainSetupPreStep,
        Calibrating, // until every box holds its player
        Stablizing,
        CustomMainSetupPostStep,
        CustomSecondarySetupPostStep,
        DisplayRule,
        Countdown,
        Completed,
    };

    // The set-up goes on when the task has ended. If that is cancelled, the set-up stays at this step.
    using CustomSetupStep = std::function<Task<void>()>;

    struct CustomSetupSteps {
        CustomSetupStep secondarySetupPreStep = {};
        CustomSetupStep mainSetupPreStep = {};
        CustomSetupStep mainSetupPostStep = {};
        CustomSetupStep secondarySetupPostStep = {};
    };

    struct Config {
        float goodPoseMinimalOverlapPercent = 1; // how much of hands, feet and head is in the box; 1 is all
        float goodPoseMinimalBottomMargin = 10;  // pixels of the camera's picture below the feet
        int transitionFromStablizingDelayMs = 600;
        int transitionToCountdownStageDelayMs = 3000; // while the rule is shown
        bool skipCalibratingStage = false;
        bool skipStablizingStage = false;
        CustomSetupSteps customSetupSteps = {};
    };

    // Begins at once.
    GameSetupViewModel(
        Config ownConfig, std::shared_ptr<ActivityBase> game, Ref<CvDetectionManager> detection);

    const Config config;
    const std::shared_ptr<ActivityBase> activity;
    const Ref<CvDetectionManager> cvDetectionManager;

    ReactiveProperty<SetupStage> setupStage; // the view sets Completed
    AsyncMessageBroker<> onTapCloseButton;
    AsyncMessageBroker<std::shared_ptr<AudioClip>> playAudio;

    bool followsPlayersWhileStablizing = false; // set by the view

    // The place of a player's body, in units of the container from its top left corner, and whether the
    // player stands right. All 0 for one who isn't seen.
    AsyncMessageBroker<int, glm::vec2, glm::vec2, bool> bodyInfo;

    // Set by the view
    Ref<UIRectangle> containerRect;            // in which the camera's picture is seen
    std::vector<Ref<GameSetupBox>> boxes;      // one for each player
    std::shared_ptr<AudioClip> countdownAudio; // may be missing

    std::string localId; // of the session; may be empty

    // Its stages end with this.
    Lifetime cancellationSource;
    operator const CancellationToken&() const { return cancellationSource; }

    bool End(); // false if it has ended before

    // Each of these goes to its stage from the one before it, and then on. In any other it does nothing.
    Task<void> TransitionToCustomSecondarySetupPreStepStage();
    Task<void> TransitionToCustomMainSetupPreStepStage();
    Task<void> TransitionToCalibratingStage();
    Task<void> TransitionToStablizingStage();
    Task<void> TransitionToCustomMainSetupPostStepStage();
    Task<void> TransitionToCustomSecondarySetupPostStepStage();
    Task<void> TransitionToDisplayRuleStage();
    Task<void> TransitionToCountDownStage(); // the view sees to its end

    void HandlePoseIfNeeded(const PoseDetection& detection);

    // Whether a player stands in a box. Rectangles are in pixels of the detection's frame, whose rows grow
    // downwards; what isn't seen is an empty one, which is in no box.
    bool CalibratePoseOnBox(const Pose& pose, const GameSetupBox& box, const Rect& scaledSetupRect) const;
    static std::vector<Rect> GetRequiredPosesForSetupBox(const Pose& pose, const GameSetupBox& box);
    static Rect ComputeBoxForPoseNode(double pixelsPerInch, const PoseNode& node); // a square inch around it
    static float GetOverlapSize(const Rect& main, const Rect& other);              // an area
    void ComputeTargetBodyRectInfo(
        const Pose& pose, const GameSetupBox& box, int poseIndex, float scale, bool passCalibration);
    float ContainerHeight() const;

private:
    void GoTo(SetupStage next);
    Task<void> RunCustomStep(SetupStage stage, CustomSetupStep step);

    Rect ScaledSetupRect(const GameSetupBox& box, glm::vec2 frameSize) const;
    void FindBoxOf(int playerIndex, const PoseDetection& detection);

    std::vector<int> playersInRect_; // how many stand in each box, in the present detection
    Lifetime poseCapture_;
};
