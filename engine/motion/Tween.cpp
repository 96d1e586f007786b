#include "engine/motion/Tween.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/motion/TweenAnimation.h"

#include <algorithm>
#include <cmath>
#include <limits>

Tween::Tween(Ref<SceneObject> object, CancellationToken owner, Movement movement, TweenOptions options)
    : object_(std::move(object)),
      owner_(std::move(owner)),
      movement_(std::move(movement)),
      options_(std::move(options)),
      position_(-options_.delay) {}

double Tween::length() const {
    return options_.loops == TweenOptions::endless ? std::numeric_limits<double>::infinity()
                                                   : double(options_.seconds) * options_.loops;
}

void Tween::Play() { Run(direction_); }
void Tween::PlayForwards() { Run(1); }
void Tween::PlayBackwards() { Run(-1); }

void Tween::Run(int direction) {
    if (IsKilled() || (isPlaying_ && direction == direction_))
        return;
    if (direction != direction_ || !finished_.task().IsRunning())
        finished_ = Completion<void>();
    direction_ = direction;
    isPlaying_ = true;
    lastTime_ = Now().seconds(options_.clock);

    const bool startsElsewhere = options_.to == TweenTo::From || options_.to == TweenTo::FromChange;
    if ((startsElsewhere && !hasStart_) || HasArrived())
        Show();
    if (HasArrived())
        Arrive();
    else
        frames_ = World::Current().frameWaits.Add([self = shared_from_this()] { return self->Advance(); });
}

bool Tween::Advance() {
    try {
        if (IsKilled())
            Kill();
        else if (isPlaying_)
            MoveBy(Now().seconds(options_.clock) - std::exchange(lastTime_, Now().seconds(options_.clock)));
    } catch (...) {
        LogError(std::current_exception());
        Kill();
    }
    return !isPlaying_;
}

void Tween::MoveBy(double seconds) {
    constexpr double rounding = 1e-5; // as in Delay
    position_ += direction_ * seconds;
    if (direction_ > 0 && position_ > length() - rounding)
        position_ = length();
    else if (direction_ < 0 && position_ < rounding)
        position_ = 0;
    if (position_ >= 0)
        Show();
    if (HasArrived())
        Arrive();
}

void Tween::Show() {
    if (!std::exchange(hasStart_, true))
        movement_.readStart();
    // The end of the last run is not yet the start of another.
    const bool isAtEnd = position_ >= length();
    const double runs = isAtEnd ? options_.loops : std::max(position_, 0.0) / options_.seconds;
    const double run = isAtEnd ? runs - 1 : std::floor(runs);
    const bool isOnWayBack = options_.loop == Loop::BackAndForth && std::fmod(run, 2) == 1;
    const float time = float(runs - run);
    movement_.show(options_.easing(isOnWayBack ? 1 - time : time));
}

bool Tween::HasArrived() const { return direction_ > 0 ? position_ >= length() : position_ <= 0; }

void Tween::Arrive() {
    isPlaying_ = false;
    const Completion<void> finished = finished_; // it may be played again in here
    if (direction_ > 0 && options_.whenDone)
        RunGuarded(options_.whenDone);
    finished.Succeed();
}

void Tween::Pause() { isPlaying_ = false; }

void Tween::TogglePause() { isPlaying_ ? Pause() : Play(); }

void Tween::Rewind() {
    if (IsKilled())
        return;
    isPlaying_ = false;
    position_ = -options_.delay;
    if (hasStart_)
        Show();
    finished_ = Completion<void>();
}

void Tween::Restart() {
    Rewind();
    PlayForwards();
}

void Tween::Complete() {
    if (IsKilled() || std::isinf(length()) || position_ >= length())
        return;
    position_ = length();
    direction_ = 1;
    Show();
    Arrive();
}

void Tween::Kill() {
    isKilled_ = true;
    isPlaying_ = false;
    finished_.Fail(std::make_exception_ptr(Cancelled()));
}

void Tween::Do(TweenCommand command) {
    switch (command) {
    case TweenCommand::Play:
        return Play();
    case TweenCommand::PlayBackwards:
        return PlayBackwards();
    case TweenCommand::PlayForwards:
        return PlayForwards();
    case TweenCommand::Pause:
        return Pause();
    case TweenCommand::TogglePause:
        return TogglePause();
    case TweenCommand::Rewind:
        return Rewind();
    case TweenCommand::Restart:
        return Restart();
    case TweenCommand::Complete:
        return Complete();
    case TweenCommand::Kill:
        return Kill();
    }
}

// All tweens of the World, in the order in which they were made.
class AllTweens {
public:
    void Add(const std::shared_ptr<Tween>& tween) {
        if (tweens_.size() == tweens_.capacity()) // rather than grow
            std::erase_if(tweens_, [](const std::weak_ptr<Tween>& each) { return each.expired(); });
        tweens_.push_back(tween);
    }

    template <class Condition> std::vector<std::shared_ptr<Tween>> Find(const Condition& condition) const {
        std::vector<std::shared_ptr<Tween>> found;
        for (const std::weak_ptr<Tween>& each : tweens_)
            if (const std::shared_ptr<Tween> tween = each.lock();
                tween && !tween->IsKilled() && condition(*tween))
                found.push_back(tween);
        return found;
    }

private:
    std::vector<std::weak_ptr<Tween>> tweens_;
};

std::shared_ptr<Tween> StartTween(
    Ref<SceneObject> object, CancellationToken owner, Tween::Movement movement, TweenOptions options) {
    const bool isPlaying = options.isPlaying;
    auto tween =
        std::make_shared<Tween>(std::move(object), std::move(owner), std::move(movement), std::move(options));
    World::Current().services.Get<AllTweens>().Add(tween);
    if (isPlaying)
        tween->Play();
    return tween;
}

std::vector<std::shared_ptr<Tween>> TweensOf(const SceneObject& object) {
    for (const std::unique_ptr<Component>& component : object.components())
        if (auto* animation = dynamic_cast<TweenAnimation*>(component.get()))
            animation->EnsureTween();
    return World::Current().services.Get<AllTweens>().Find(
        [&](const Tween& tween) { return tween.object() && &*tween.object() == &object; });
}

std::shared_ptr<Tween> FindTween(const SceneObject& object, std::string_view id) {
    for (const std::shared_ptr<Tween>& tween : TweensOf(object))
        if (tween->id() == id)
            return tween;
    return nullptr;
}

std::vector<std::shared_ptr<Tween>> FindTweens(std::string_view id) {
    return World::Current().services.Get<AllTweens>().Find(
        [=](const Tween& tween) { return tween.id() == id; });
}
