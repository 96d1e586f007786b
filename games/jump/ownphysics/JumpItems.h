#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/EffectSequence.h"
#include "engine/physics/HingeJoint.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <array>

namespace BunnyHop {

class JumpPlayer;

// What a JumpPlayer meets in a level. Each has a trigger on its object. The player looks for the first three
// by their objects' tags; the others look for the player.

// Tagged "JumpMushroom".
class JumpMushroom : public Component {
public:
    float bouncingHeight = 1;
    Ref<Animator> animator; // may be missing

    void TriggerHit();
};

// Tagged "JumpCherry" or "JumpItemCarrotGolden".
class JumpFruit : public Component {
public:
    Ref<EffectSequence> consumptionFeedbacks; // both may be missing
    Ref<EffectSequence> respawnFeedbacks;
    float autoRespawnDuration = 0; // seconds; 0: it goes for good
    bool consumed = false;

    void OnConsumed();
};

// Tagged "JumpGoal".
class JumpGoal : public Component {
public:
    Ref<EffectSequence> feedbacks;
    bool triggered = false;
};

// Is taken once, and destroys itself when its sound has ended. Its object has an AudioSource.
class TakenItem : public Component {
protected:
    void OnStart() override;
    virtual void GiveTo(JumpPlayer& player) = 0; // with its sound, and hides

private:
    Task<void> BeTakenBy(Ref<JumpPlayer> player);
};

// A coin, which is the sprite on its object. It also sounds when it is bumped into.
class JumpItem : public TakenItem {
public:
    int point = 1;
    std::shared_ptr<AudioClip> collisionSound;

protected:
    void OnStart() override;
    void GiveTo(JumpPlayer& player) override;

private:
    void PlaySound();
};

// Large jumps for a while. The source's own clip sounds.
class JumpSpeedUpItem : public TakenItem {
public:
    Ref<SceneObject> star;

protected:
    void GiveTo(JumpPlayer& player) override;
};

// Tells when the player comes in. A tile map or a sprite on its object shows it faintly, or not at all.
class JumpTriggerArea : public Component {
public:
    bool visible = false;
    Event<> onPlayerEnterTrigger;

protected:
    void OnStart() override;
};

// Carries a character of the platformer who stands in its trigger, by making it a child.
class TakeJumpPlayerIfColliding : public Component {
protected:
    void OnStart() override;
};

// The parts of a wheel whose eight cabins hang on hinges; the solver does the rest.
class JumpFerrisWheel : public Component {
public:
    struct Cabin {
        Ref<SceneObject> container;
        Ref<HingeJoint> hingeJoint;
    };

    Ref<SceneObject> center;
    Ref<SpriteRenderer> background;
    std::array<Cabin, 8> cabins; // clockwise from the left
};

} // namespace BunnyHop
