#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/setup/ActionSetupController.h"
#include "games/rhythm/setup/GameSetupStatus.h"
#include "games/rhythm/setup/SetupReadyEffectController.h"
#include "games/rhythm/ui/AnimationRunner.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <limits>

namespace Rhythm {

// Waits until the player's upper body is seen within a part of the picture, lets them try the move, and
// says when the song can begin.
class GameSetupController : public Component {
public:
    struct Context {
        bool isTutorial = false; // which teaches the move itself
    };

    static constexpr Color goodPoseColor = white;
    static constexpr Color badPoseColor {1, 0, 0, 1};
    static constexpr int goodPoseCountThreshold = 5; // not necessarily in a row

    // Set by the scene
    Ref<SceneObject> gameSetupUIRoot;
    Ref<Label> putDownPhoneMessageText;
    Ref<GroupOpacity> putDownPhoneMessageBackground;
    Ref<CvDetectionManager> cvDetectionManager;
    glm::vec2 setupRectCenterRatio {0, 0}; // shares of the camera's picture
    glm::vec2 setupRectSizeRatio {0.5f, 1};
    float farthest = std::numeric_limits<float>::max(); // metres, as ApparentDistance measures them
    Ref<SetupReadyEffectController> setupReadyEffectController;
    Ref<UIRectangle> videoFrameRectTransform;
    // These may be missing.
    Ref<ShapeImage> poseRectVis; // a frame around the body
    bool shouldVisualizePoseRect = false;
    Ref<ActionSetupController> actionSetupController;
    Ref<AnimationRunner> postSetupAnimationRunner;

    Event<> SetupSucceed;

    void StartRunning(Context aContext);
    void ResetAll();
    void ForcePoseSetupSuccess() { AnnouncePoseSetupSuccess(); }
    GameSetupStatus GetGameSetupStatus() const;

protected:
    void OnCreated() override;

private:
    void CheckPose(const PoseDetection& detection);
    Rect ComputeSetupRectInFrame(glm::vec2 frameSize) const;
    void ShowPoseRect(const Rect& poseRect, glm::vec2 frameSize, bool isGood);
    void AnnouncePoseSetupSuccess();
    Task<void> AnnounceAllSetupSucceed(float delay);

    Context context_;
    GameSetupStatusValue poseSetupStatus_ = GameSetupStatusValue::NotStarted;
    int goodPoseCount_ = 0;
};

} // namespace Rhythm
