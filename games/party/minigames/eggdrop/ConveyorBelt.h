#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <optional>
#include <vector>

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

    // Set by the scene
    std::vector<Ref<Animator>> beltAnimators; // show the surface, as it moves at its slowest
    Ref<AudioSource> audioPlayer;
    std::shared_ptr<AudioClip> loopingBgSound;
    ConveyorVelocityEasing easing = ConveyorVelocityEasing::EaseInOutSine;

    void SetStart(const ConveyorBeltConfig& config);
    float CalculateSpeed(const ConveyorBeltConfig& config) const;
    void StopSoundIfNeeded() const { audioPlayer->Stop(); }

protected:
    void OnPhysicsStep() override;

private:
    std::optional<ConveyorBeltConfig> configuration_;
};

} // namespace Bomblin::EggDrop
