/*
 * Speeds a belt up as a round goes on. SetStart stores the config, and from then on each physics
 * step turns the elapsed share of the round into one speed for the surface, the arrows and the
 * pitch.
 */
#include "games/party/minigames/eggdrop/ConveyorBelt.h"

#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "engine/physics/Collider.h"
#include "games/party/core/Players.h"

#include <algorithm>

namespace Bomblin::EggDrop {

void ConveyorBelt::SetStart(const ConveyorBeltConfig& config) {
    configuration_ = config;
    if (!config.playSfx)
        return;
    audioPlayer->SetClip(loopingBgSound);
    audioPlayer->SetLooping(true);
    audioPlayer->Play();
    CallAfter(float(config.gameDuration), [this] { StopSoundIfNeeded(); });
}

float ConveyorBelt::CalculateSpeed(const ConveyorBeltConfig& config) const {
    const float time =
        std::clamp(float(Now().gameSeconds() - config.startTime) / float(config.gameDuration), 0.f, 1.f);
    const Easing curve =
        easing == ConveyorVelocityEasing::EaseInOutSine ? Easing::InOutSine : Easing::OutCubic;
    return glm::mix(minSpeed, maxSpeed, Ease(curve, time));
}

void ConveyorBelt::OnPhysicsStep() {
    if (!configuration_)
        return;
    const float speed = CalculateSpeed(*configuration_);
    object().Find<Collider>()->surfaceSpeed = -SideOf(configuration_->playerIndex) * speed;
    for (const Ref<Animator>& animator : beltAnimators)
        animator->speed = speed / minSpeed;
    // The belt ends at 1.1 / 0.35, about 3.1 times its first speed. Half of that is 1.57, so the
    // pitch stays at 1 until the speed has doubled to 0.7.
    audioPlayer->SetPitch(std::max(1.f, 0.5f * speed / minSpeed));
}

} // namespace Bomblin::EggDrop
