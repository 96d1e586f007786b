#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterController.h"
#include "games/jump/platformer/JetpackPickup.h"
#include "games/jump/platformer/JumperPad.h"
#include "games/jump/platformer/PickableItem.h"

namespace BunnyHop {

// What lies about in a level. A picker who lacks what an item acts on gets nothing from it.

class BHCherryV2 : public Platformer::PickableItem {
protected:
    void Pick(Platformer::Character& picker) override;
};

// The goal.
class BHFlag : public Platformer::PickableItem {
protected:
    void Pick(Platformer::Character& picker) override;
};

class BHGoldenCarrot : public Platformer::PickableItem {
public:
    float targetJumpHeight = 2;
    float enhancementTime = 5; // seconds

protected:
    void Pick(Platformer::Character& picker) override;
};

class BHJetpack : public Platformer::JetpackPickup {
public:
    float jetpackTime = 5; // seconds

protected:
    void Pick(Platformer::Character& picker) override;
};

// Throws whoever touches it, from whichever side.
class BHMushroomV2 : public Platformer::JumperPad {
protected:
    Ref<Platformer::CharacterController> FindTarget(const Collider& other) const override;
};

// A trigger under a ceiling. A character whom a lift squeezes against it drops through the lift.
class BHPushAwayOnTouch : public Component {
public:
    float onTouchDisableCollisionsWithOneWayPlatformsTime = 0.3f; // seconds

protected:
    void OnStart() override;

private:
    void HandleTouch(const Ref<Collider>& other) const;
};

} // namespace BunnyHop
