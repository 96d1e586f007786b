#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <optional>

namespace Bomblin::EggDrop {

enum class ConveyorVelocityEasing { EaseInOutSine, EaseOutCubic };

struct ConveyorBeltConfig {
    double startTime = 0; // in game seconds
    int gameDuration = 0;
    int playerIndex = 0;
    bool playSfx = true;
};

// Carries what rests on its collider towards the middle, faster and faster.
class ConveyorBelt : public Component {
public:
    static constexpr float minSpeed = 0.35f;
    static constexpr float maxSpeed = 1.1f;
    static constexpr float arrowSpacing = 0.163f;

    // Set by the scene
    Ref<SceneObject> arrows; // which move with the surface; may be missing
    Ref<AudioSource> audioPlayer;
    std::shared_ptr<AudioClip> loopingBgSound;
    ConveyorVelocityEasing easing = ConveyorVelocityEasing::EaseInOutSine;

    void SetStart(const ConveyorBeltConfig& config);
    float CalculateSpeed(const ConveyorBeltConfig& config) const;
    void StopSoundIfNeeded() const { audioPlayer->Stop(); }

protected:
    void OnPhysicsStep() override;
    void OnFrame() override;

private:
    std::optional<ConveyorBeltConfig> configuration_;
    float velocity_ = 0; // to the right
};

} // namespace Bomblin::EggDrop
