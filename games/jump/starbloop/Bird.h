#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/jump/starbloop/LevelState.h"
#include "games/jump/starbloop/art/Character.h"
#include "pose/CvDetectionManager.h"

namespace FlappyJump {

class SpriteAnimator;

// A player's flyer. It waits on the ground until its player is seen and has jumped once; in flight every jump
// is a flap, and touching anything is the end. For developers, the space key stands in for a jump.
class Bird : public Component {
public:
    enum class State {
        WaitingForPlayer,
        PlayerPositionReady,
        StartReadyAnimation,
        ReadyToPlay,
        Playing,
        Dead
    };

    static constexpr float jumpAmount = 0.2f; // units a second; twice that out of a fall

    // That of a player; the first one's may be changed by a mod.
    static Character GetCharacter(int position);

    // Set by the template
    glm::vec2 size {0};  // of its sprite
    Ref<RigidBody> body; // else the object's own, as the next two
    Ref<SpriteRenderer> spriteRenderer;
    Ref<SpriteAnimator> spriteAnimator;

    // At first, gravity is this share of its own; it grows over so many seconds.
    float gentleGravityShare = 1;
    float gentleSeconds = 0;

    // Set by the level
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<PoseFollower> player;
    const ReactiveProperty<LevelState>* levelState = nullptr;
    float gateLeadSeconds = 0; // by which the gates reach it earlier than the middle of the row

    ReactiveProperty<State> state {State::WaitingForPlayer};
    ReactiveProperty<bool> playerActive {false};
    double diedTime = 0; // game seconds: the same for all that crash in one frame
    // As if all flew in the middle of the row, where every gate comes to all at once.
    double comparableDiedTime() const { return diedTime + (hasHitGate_ ? gateLeadSeconds : 0); }
    Event<> flapped;

    Character character() const { return character_; }
    void UpdateSprites(int position);

    static bool HasSpacePressed(); // in this frame
    void ShouldTriggerJump(bool byKeyPress);
    void Jump();
    void Freeze(); // the match was stopped

protected:
    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void FollowPresence();
    void RiseToFlightHeight();
    void Fly();
    void HandleTouch(const Collider& other);
    void Explode();

    Character character_ = Character::UFO;
    bool hasHitGate_ = false;
    Lifetime presence_;
};

} // namespace FlappyJump
