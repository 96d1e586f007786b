#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextSource.h"
#include "gameframework/ingame/setup/ICustomSetupCounter.h"

#include <limits>
#include <optional>

class ARGameCore;
class AudioClip;
class AudioSource;
class Dribble;
class Timer;

namespace DribbleDrill {

// Counts the bounces of the ball. In the set-up it takes the place of the countdown: the game begins after so
// many of them. In play it tells whether the player is still dribbling.
class DribbleController : public Component, public ICustomSetupCounter {
public:
    enum class DribbleCounterState { Initializing, Running, Ended };

    static constexpr double kDribbleAliveDuration = 0.5; // seconds

    ReactiveProperty<DribbleCounterState> state {DribbleCounterState::Initializing};
    Event<int> dribbleCountUpdated;
    Event<DribbleController, int> dribbleCountDidUpdate;

    // Set by the scene. All but the timer may be missing.
    Ref<Timer> timer; // shows how many are still needed
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> fastTickEffect;
    Ref<SceneObject> beginTextLabel; // until the first bounce
    std::string endText;             // for a second after the last one

    void StartCounter(float dribbleCountTarget) override;
    void HandleDribbleUpdate(const Dribble& dribble);
    Task<void> UpdateDribbleCount(int dribbleCount);
    void Reset(); // stops listening

    bool isDribbling() const { return isDribbling_; }
    int remainingDribble() const { return remainingDribble_; }

protected:
    void OnFrame() override;

private:
    void ShowRemaining(int remaining);
    Task<void> EndCounter();

    Ref<ARGameCore> gameCore_;
    int countTarget_ = 0;
    int dribbleCount_ = 0;
    int remainingDribble_ = std::numeric_limits<int>::max();
    bool isDribbling_ = false;
    double lastValidItemFrameTime_ = -1; // when the ball last rose, in real seconds
};

} // namespace DribbleDrill
