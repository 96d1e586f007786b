#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/toys/Toy.h"
#include "gameframework/toys/ToyPose.h"

namespace JumpRope {

// Poses an animal's toy: it breathes or walks, jumps for as long as it is told to, spins for joy, and hops at
// a tap. A move that has begun is played to its end.
class AnimalAnimator : public Component {
public:
    enum class Move { Idle, Jump, Spin, Hop };

    Ref<Toy> toy; // set by the template; may be missing

    float speed = 1;
    bool isJumping = false;
    bool shouldCelebrate = false;
    bool isWalking = false; // in place of standing

    Event<> jumpStarted;
    Event<> spinStarted;
    Event<> spinStopped;

    void Click();

    Move move() const { return move_; }
    float phase() const { return phase_; } // of the move, from 0 to 1

protected:
    void OnStart() override;
    void OnLateFrame() override;

private:
    void BeginNextMove();
    ToyPose IdlePose() const;
    ToyPose MovePose() const;

    Move move_ = Move::Idle;
    float phase_ = 0;
    double breathOffset_ = 0; // seconds
};

} // namespace JumpRope
