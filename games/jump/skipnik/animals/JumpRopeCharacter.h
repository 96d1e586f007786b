#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "games/jump/skipnik/farm/Farm.h"

#include <functional>
#include <string>

namespace JumpRope {

class AnimalAnimator;

enum class EnvironmentEffect { Dust, Rain, Leaves, Wind, Snow };

// An animal. It makes every jump that its player has made, faster when it falls behind.
class JumpRopeCharacter : public Component {
public:
    enum class Mode { Farm, Avatar, Setup, GamePlay, Wandering };

    // Set by the template
    std::string id;
    float height = 1;                                   // before its object's scale
    EnvironmentEffect effect = EnvironmentEffect::Dust; // the weather when it is the first player's
    Ref<AnimalAnimator> animalAnimator;                 // else the object's own
    Ref<AudioSource> voice;                             // may be missing

    Mode mode = Mode::Farm; // until it starts

    int pendingJumpCount() const { return pendingJumpCount_; }
    float shownHeight() const;
    bool isLocked() const;

    void JumpDetected() { ++pendingJumpCount_; }
    void StartSetup(std::function<void()> startJumpCallback); // which is called as each jump begins
    void StartGamePlay(int celebrationPeriod, Template<ParticleSystem> celebrationParticleSystem);
    void ConfigureAsWanderingCharacter() { mode = Mode::Wandering; }
    void Celebrate();
    void OnClick();
    void SetLockedState(bool locked);
    void SetYaw(float degrees); // 180 faces the camera

    // The animator says that a jump begins, and a spin for joy begins and ends.
    void StartJump();
    void StartSpin();
    void StopSpin();

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void UpdateAnimator();

    std::function<void()> startJumpCallback_;
    int celebrationPeriod_ = 0;
    Template<ParticleSystem> celebrationParticleSystem_;
    int pendingJumpCount_ = 0;
    int lastPendingJumpCount_ = 0;
    int totalJumpCount_ = 0; // that it has made in play
    bool isCelebrating_ = false;
};

inline glm::quat Yaw(float degrees) { return glm::angleAxis(glm::radians(degrees), glm::vec3(0, 1, 0)); }

} // namespace JumpRope
