#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"

class Collider;

namespace TeamFlow {

class TwoPlayerOrderedReactionRoundController;

// A target that counts when both players touch it at about the same time, after the last number.
class TwoPlayerOrderedBonusTarget : public Component {
public:
    enum class State { Started, OnePlayerHit, Done };
    enum class Mode {
        Default, // a touch that nobody joins is forgotten
        Strict,  // it loses the target
    };

    Event<Ref<SceneObject>, bool> targetHitObserver; // once: whether it was won

    Mode mode = Mode::Default;
    bool isDarkUntilDue = false; // like a lamp that is switched off
    std::shared_ptr<const TwoPlayerOrderedReactionRoundController> roundController;

    State state() const { return state_; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    bool IsDue() const;
    void ShowWhetherItIsDue() const;
    void HandleTouch(const Collider& other);
    void Decide(bool isWon);

    State state_ = State::Started;
    std::int64_t startTime_ = 0; // of the first touch, in Unix milliseconds
    std::string startingPlayer_;
};

} // namespace TeamFlow
