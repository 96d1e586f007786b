#pragma once

#include "engine/async/Completion.h"
#include "engine/core/Time.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Mix.h"
#include "engine/motion/Property.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

enum class TweenTo {
    Value,      // from the present value to the given one
    Change,     // from the present value to one that is so much more
    From,       // from the given value to the present one
    FromChange, // from one that is so much more to the present one
};

enum class Loop { Restart, BackAndForth };

struct TweenOptions {
    float seconds = 0.5f;
    EasingFunction easing = Easing::OutQuadratic;
    float delay = 0;
    int loops = 1; // runs in all: there and back again are two
    Loop loop = Loop::Restart;
    TweenTo to = TweenTo::Value;
    Clock clock = Clock::Game;
    std::string id = {};                 // to find it again
    bool isPlaying = true;               // else it waits for Play
    std::function<void()> whenDone = {}; // at every arrival at the end

    static constexpr int endless = -1;
};

// What can be told to a tween, for scenes that bind one to a button or an effect.
enum class TweenCommand {
    Play,
    PlayBackwards,
    PlayForwards,
    Pause,
    TogglePause,
    Rewind,
    Restart,
    Complete,
    Kill,
};

// Moves a value over time. Made by Animate, it plays at once, and is gone when it has ended and nobody
// keeps it; whoever keeps it can play it again, in both directions. It ends with the owner of its property.
//
// The value it starts from is read when it first moves, after the delay. One that starts elsewhere jumps
// there at once.
class Tween : public std::enable_shared_from_this<Tween> {
public:
    struct Movement {
        std::function<void()> readStart;
        std::function<void(float way)> show; // 0 at the start, 1 at the end
    };

    Tween(Ref<SceneObject> object, CancellationToken owner, Movement movement, TweenOptions options);

    void Play(); // goes on in its direction
    void PlayForwards();
    void PlayBackwards();
    void Pause();
    void TogglePause();
    void Rewind();   // back to the start and its delay, and stands still
    void Restart();  // Rewind, then PlayForwards
    void Complete(); // jumps to the end; an endless one goes on
    void Kill();     // stays where it is, for good
    void Do(TweenCommand command);

    // Ends with the present movement: forwards at the end, backwards at the start. What ends it otherwise,
    // but for a pause, cancels the task; `co_await Outcome(tween->Finished())` goes on then, too.
    Task<void> Finished() const { return finished_.task(); }

    const Ref<SceneObject>& object() const { return object_; }
    const std::string& id() const { return options_.id; }
    float totalSeconds() const { return options_.delay + float(length()); } // infinite if it is endless
    bool IsPlaying() const { return isPlaying_; }
    bool IsKilled() const { return isKilled_ || owner_.HasEnded(); }

private:
    void Run(int direction);
    bool Advance();
    void MoveBy(double seconds);
    void Show();
    bool HasArrived() const;
    void Arrive();
    double length() const; // without the delay

    const Ref<SceneObject> object_;
    const CancellationToken owner_;
    const Movement movement_;
    const TweenOptions options_;
    double position_; // in seconds from the start; before it, in the delay
    double lastTime_ = 0;
    int direction_ = 1;
    bool hasStart_ = false;
    bool isPlaying_ = false;
    bool isKilled_ = false;
    std::optional<Task<void>> frames_; // our place among those that wait for frames
    Completion<void> finished_;
};

// All tweens of an object that are playing or kept by somebody, and those of its TweenAnimations.
std::vector<std::shared_ptr<Tween>> TweensOf(const SceneObject& object);
std::shared_ptr<Tween> FindTween(const SceneObject& object, std::string_view id); // may find none
std::vector<std::shared_ptr<Tween>> FindTweens(std::string_view id);

std::shared_ptr<Tween> StartTween(
    Ref<SceneObject> object, CancellationToken owner, Tween::Movement movement, TweenOptions options);

// `Animate(AlphaOf(label), 0, {.seconds = 0.2f})`
template <class T>
std::shared_ptr<Tween> Animate(
    const Property<T>& property, const std::type_identity_t<T>& value, TweenOptions options = {}) {
    struct Ends {
        T start {};
        T end {};
    };
    const auto ends = std::make_shared<Ends>();
    const TweenTo to = options.to;
    Tween::Movement movement;
    movement.readStart = [ends, get = property.get, value, to] {
        const T present = get();
        const bool isChange = to == TweenTo::Change || to == TweenTo::FromChange;
        const T other = isChange ? Shift(present, value) : value;
        const bool isFrom = to == TweenTo::From || to == TweenTo::FromChange;
        *ends = isFrom ? Ends {other, present} : Ends {present, other};
    };
    movement.show = [ends, set = property.set](float way) { set(MixOrSwitch(ends->start, ends->end, way)); };
    return StartTween(property.object, property.owner, std::move(movement), std::move(options));
}
