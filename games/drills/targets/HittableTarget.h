#pragma once

#include "engine/async/Event.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/scene/SceneObject.h"
#include "games/drills/targets/TargetDisappearReason.h"

#include <optional>

class Collider;
class ShapeRenderer;
class SpriteRenderer;
class TextRenderer;

// Something to strike, or to keep away from. It tells who touches it first, and shows how much time is left;
// what follows from either is up to the rule that has put it there.
class HittableTarget : public Component {
public:
    enum class State {
        Disabled,
        Normal,
        Bonus,
        Distance, // worth more, because the player stands far away
        Avoid,
        TwoPlayer1P,
        TwoPlayer2P,
        TwoPlayerBonus,
    };

    struct Gradient {
        Color from;
        Color to;
    };

    // The target's object, and what has touched it: nothing if it was clicked.
    Event<Ref<SceneObject>, Ref<Collider>> targetHitObserver;

    State state() const { return state_; }
    void SetState(State state); // what an earlier one has switched on stays

    // A hand that happens to be there when the target comes, or is on its way, can't stop at once. So new
    // spikes do no harm for so long.
    float harmlessSeconds = 0;
    // A hand is resting if it was so near when the target came, or has touched it within the harmless
    // seconds, until it is farther away than that. Spikes leave it alone, for it may have to come back past
    // them; on other targets, rules may forgive it.
    float roomOfRestingHands = 0;
    bool IsResting(const Ref<Collider>& hand) const;

    float secondsToShrink = 0; // when it goes without being hit

    void SetTimeAvaliable(float time); // seconds; 0 shows none
    float timeAvaliable() const { return timeAvaliable_; }
    float timeLeft() const { return timeLeft_; }    // below 0 if its rule lets it stay
    double timeStart() const { return timeStart_; } // when it appeared, in real seconds

    void ScaleToRadius(float radius); // of a target that is one unit wide
    void ScaleCollider(float factor); // from the radius that it came with: how easy it is to touch

    void SetTextLabel(int number);
    int TargetId() const; // the number on it, or 0

    void SetIsActive(bool isActive) { isActive_ = isActive; } // whether it waits to be touched
    bool isActive() const { return isActive_; }
    void HandleTargetHit(const Ref<Collider>& other); // by nothing if it was clicked
    void RemoveTarget(TargetDisappearReason reason);

    // Set by the scene; each may be missing.
    PictureRef distanceBonusEffect; // for the Distance kind
    Ref<TextRenderer> textLabel;
    Ref<SceneObject> timerObject;
    Ref<ShapeRenderer> timerImage;  // the ring on it
    Ref<SceneObject> timerBackdrop; // under the ring, while there is time to show
    Ref<ShapeRenderer> backgroundImage;
    Ref<SpriteRenderer> specialBackground;
    Ref<SceneObject> bullseye;   // where there is no number
    Ref<SceneObject> numberRing; // around a single digit
    Ref<SceneObject> bonusImage;
    Ref<SceneObject> crossImage;
    Ref<SceneObject> twoPlayerBonusImage;
    Color normalColor;
    Color avoidColor;
    Color twoPlayerBonusColor;
    Gradient bonusGradient;
    Gradient distanceGradient;
    Gradient twoPlayer1PGradient;
    Gradient twoPlayer2PGradient;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void BeHarmlessAtFirst();
    void ForgetHandsThatLeft();
    void ShowColor(const Color& color);
    void ShowGradient(const Gradient& gradient);
    void ShowTime();
    void HandleTouch(const Ref<Collider>& other);
    void HandleStay(const Ref<Collider>& other);

    State state_ = State::Disabled;
    float timeAvaliable_ = 0;
    float timeLeft_ = 0;
    double timeStart_ = 0;
    Ref<Collider> collider_;
    std::optional<float> colliderRadius_; // before it was scaled
    bool isActive_ = true;
    std::vector<Ref<Collider>> restingHands_;
};

// Leaves the list empty.
void RemoveTargets(std::vector<Ref<HittableTarget>>& targets, TargetDisappearReason reason);
