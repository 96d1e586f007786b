#pragma once

#include "engine/async/Event.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"
#include "games/jump/platformer/Character.h"

namespace BunnyHop {

class BunnyPoseHorizontalMovmentController;
class VelocityBasedJumpDetector;

enum class CharacterType { Bunny, Monkey, Alicorn };

// What the game knows of its hero: who it is, who steers it, what it has collected. P switches between the
// body and the arrow keys.
class BunnyHopCharacterGameStateController : public Component {
public:
    // Set by the scene
    Ref<Scoreboard> scoreboard; // of the fruit
    Ref<SceneObject> bunny;
    Ref<SceneObject> monkey;
    Ref<SceneObject> alicorn;

    Event<> onJump;
    Event<> onReachGoal;
    ReactiveProperty<CharacterType> characterType {CharacterType::Bunny};
    ReactiveProperty<BunnyHopControlType> controlType {BunnyHopControlType::Belly};

    // While it is set, the keyboard drives the character instead of the player's pose.
    bool disablePoseController() const { return disablePoseController_; }
    void SetDisablePoseController(bool isDisabled);
    // These two are named after what they do to the flag: the first turns pose control on.
    void DisablePoseController() { SetDisablePoseController(false); }
    void EnablePoseController() { SetDisablePoseController(true); }

    int point() const { return point_; } // the fruit of this run
    void SetPoint(int point);

    void PlayerPickedUpCherry() { SetPoint(point_ + 1); }
    void PlayerJumped() { onJump.Raise(); }
    void PlayerReachedGoal() { onReachGoal.Raise(); }

    // For a new run: no fruit, no speed, no boost, and the parent that the scene gave it.
    void ResetStates();
    void ReturnToOriginalParent();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowModel(CharacterType type);

    Ref<Platformer::Character> character_;
    Ref<SceneObject> originalParent_;
    Ref<VelocityBasedJumpDetector> velocityBasedJumpDetector_;
    Ref<BunnyPoseHorizontalMovmentController> bunnyPoseHorizontalMovmentController_;
    bool disablePoseController_ = false;
    int point_ = 0;
};

} // namespace BunnyHop
