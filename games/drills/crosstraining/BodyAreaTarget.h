#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/drills/crosstraining/Detector.h"

class ARGameCore;
class AudioClip;
class AudioSource;
class Tween;

namespace Game::ActivityRules {

class BoxFigure;

// A box that is hit by jumping, squatting or going down into it. When nothing happens for a while, it reminds
// the player of what to do.
class BodyAreaTarget : public Component {
public:
    // Its object, how well it was hit (nothing if it was clicked), and how many seconds it has been there
    Event<Ref<SceneObject>, std::optional<BodyAreaHitDetector::HitResult>, float> targetHitObserver;

    // Set by the template. Times are in seconds; the figure, the source and clips may be missing.
    Ref<BoxFigure> figure;
    Ref<AudioSource> audioSource;
    bool allowMouseClick = false;
    float alignmentReminderPatience = 3; // until the player is in the column,
    float hitReminderPatience = 3;       // and then in the box
    float audioReminderQuiescence = 3;   // so much longer until a reminder is repeated
    float dismissAnimationDuration = 0.3f;
    std::shared_ptr<AudioClip> audioHintMoveReference;
    std::shared_ptr<AudioClip> audioHintJumpReference;
    std::shared_ptr<AudioClip> audioHintSquatReference;
    std::shared_ptr<AudioClip> audioHintPushupReference;

    void SetDimensionScaling(glm::vec2 size) { transform().SetLocalScale({size, 1}); }
    void SetPosition(glm::vec2 position) { transform().SetLocalPosition({position, 0}); }
    void SetDetectorConfig(const BodyAreaHitDetector::Config& config); // from now on it watches the player
    void HandlePoseDetected(const PoseDetection& detection);
    void HandleTargetHitByClick();
    void RemoveTarget(bool fromHit);

protected:
    void OnFrame() override;

private:
    void SetUpFigure();
    float Age() const;
    void FollowAlignment();
    void Remind();
    const std::shared_ptr<AudioClip>& GetAudioClipForPosture() const;

    Ref<ARGameCore> gameCore_;
    std::optional<BodyAreaHitDetector::Detector> hitDetector_;
    double timeSpawned_ = 0; // in game seconds
    bool aligned_ = false;
    float expectingSince_ = 0;            // the age since which it waits for the next step
    std::shared_ptr<Tween> colorAligned_; // of the figure
};

} // namespace Game::ActivityRules
