#pragma once

#include "engine/async/Event.h"
#include "engine/core/Rect.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/eggdrop/Detector.h"
#include "games/party/minigames/eggdrop/EggDropGameRuleConfig.h"
#include "pose/body/PoseDetection.h"

#include <optional>

namespace Bomblin::EggDrop {

struct SquatDetectionResult {
    glm::vec2 point {0}; // between the hips
    glm::vec2 detectorFrameSize {0};
    SquatPosition hitType = SquatPosition::Down;
    int playerIndex = 0;
};

// Shows one player how far down to go, and tells when they have.
class SquatBodyAreaTarget : public Component {
public:
    bool allowSpawnOnClick = false; // for developers

    Event<SquatDetectionResult> squatPositionObserver;
    Event<glm::vec2> devSpawnEggObserver; // a point of the world

    // The lower part of a standing player's rectangle, within a picture of that size.
    static Rect AreaFor(const Rect& standing, const EggDropGameRuleConfig& config, glm::vec2 pictureSize);
    static float HeightWithin(const Rect& standing, const EggDropGameRuleConfig& config, float pictureHeight);

    void SetDetectorConfig(const Config& config);
    void HandlePoseDetected(const PoseDetection& detection);

protected:
    void OnFrame() override;

private:
    std::optional<Detector> hitDetector_;
    int playerIndex_ = 0;
    Ref<SceneObject> targetContainer_;
};

} // namespace Bomblin::EggDrop
