#pragma once

#include "engine/async/Event.h"
#include "engine/render/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <limits>
#include <memory>

class AudioClip;
class AudioSource;
class Timer;

// Counts down the time of a game, in whole seconds. Whoever plays by the clock starts it, and ends the game
// when it has Ended. Its object is tagged "Timer": that is how the core finds and stops it.
class TimeController : public Component {
public:
    enum class TimeState { Initializing, Running, Frozen, Ended };

    TimeState state = TimeState::Initializing;

    void StartTimer(int duration); // seconds
    void UpdateRemainingTime();
    int remainingTime() const { return remainingTime_; }

    // Once for every second, with those that remain.
    Event<int> timeUpdated;
    Event<TimeController, int> timeDidUpdate;

    // Set by the scene. All but numbers and colours may be missing.
    Ref<Timer> timer;
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> fastTickEffect;
    int fastTiickPeriod = 5; // the last seconds are heard,
    int hurryPeriod = 10;    // and seen
    bool showHurryColor = false;
    Color colorWhenHurry {0.84f, 1, 0, 1};
    Color textColorWhenHurry = black;

protected:
    void OnFrame() override;

private:
    void Show() const;

    int totalTime_ = 0;
    float elapsed_ = 0;
    int remainingTime_ = std::numeric_limits<int>::max();
};
