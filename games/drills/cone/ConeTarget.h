#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/drills/targets/TargetDisappearReason.h"

class Collider;
class SpriteRenderer;
class Tween;

namespace ConeKnockout {

// A cone at one side of the picture. It tells who touches it first, and blinks when its time is nearly over.
class ConeTarget : public Component {
public:
    enum class State { Disabled, Normal, Bonus, Degraded };
    enum class Position { Left, Right };

    // The cone's object, and what has touched it: nothing if it was clicked.
    Event<Ref<SceneObject>, Ref<Collider>> targetHitObserver;

    // Set by the template; either may be missing
    Ref<SpriteRenderer> coneImage;
    Ref<SceneObject> shadow;

    // Set by the rule
    State state = State::Disabled;
    Position position = Position::Left;
    float timeLeft = 0;       // seconds
    float blinkThreshold = 0; // of these

    bool isActive() const { return isActive_; } // it waits to be touched
    void RemoveTarget(TargetDisappearReason reason);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void BlinkerStart();
    void BlinkerStop();
    void Tumble();

    bool isActive_ = true;
    std::shared_ptr<Tween> blinker_;
};

} // namespace ConeKnockout
