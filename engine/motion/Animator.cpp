#include "engine/motion/Animator.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <stdexcept>

float Animator::parameter(const std::string& name) const {
    const auto found = parameters_.find(name);
    return found == parameters_.end() ? 0 : found->second;
}

static const AnimatorState& FindState(const std::vector<AnimatorState>& states, std::string_view name) {
    for (const AnimatorState& state : states)
        if (state.clip.name == name)
            return state;
    throw std::runtime_error("The animator has no state " + std::string(name));
}

const AnimationClip& Animator::clip(std::string_view name) const { return FindState(states, name).clip; }

void Animator::Play(std::string_view state, float fraction) {
    const AnimatorState& wanted = FindState(states, state);
    Enter(wanted, fraction * wanted.clip.seconds, 0);
}

std::string Animator::currentState() const { return current_ ? current_->clip.name : ""; }

float Animator::fraction() const {
    return current_ && current_->clip.seconds > 0 ? time_ / current_->clip.seconds : 0;
}

void Animator::OnFrame() {
    if (!current_ && !states.empty())
        Enter(states.front(), 0, 0);
    FollowTransition();
    if (!current_)
        return;

    const AnimationClip& clip = current_->clip;
    const unsigned entry = entries_;
    const float passed = Now().frameSeconds() * speed * current_->speed;
    blendedSeconds_ += passed;
    float time = time_ + passed;
    while (clip.isLooping && clip.seconds > 0 && time >= clip.seconds) {
        CallEventsUntil(clip.seconds);
        if (entry != entries_)
            return;
        time -= clip.seconds;
        nextEvent_ = 0;
        hasEnded_ = true;
    }
    time_ = std::min(time, clip.seconds);
    hasEnded_ |= time_ >= clip.seconds;
    Show();
    CallEventsUntil(time_);
}

void Animator::FollowTransition() {
    const AnimatorTransition* transition = FindTransition();
    if (!transition)
        return;
    for (const AnimatorCondition& condition : transition->conditions)
        if (condition.test == AnimatorCondition::Test::IsTriggered)
            ResetTrigger(condition.parameter);
    Enter(FindState(states, transition->to), 0, transition->blendSeconds);
}

const AnimatorTransition* Animator::FindTransition() const {
    if (!current_)
        return nullptr;
    for (const AnimatorTransition& transition : fromAnyState)
        if (transition.to != current_->clip.name && IsMet(transition))
            return &transition;
    for (const AnimatorTransition& transition : current_->transitions)
        if (IsMet(transition))
            return &transition;
    return nullptr;
}

bool Animator::IsMet(const AnimatorTransition& transition) const {
    return (hasEnded_ || !transition.waitsForEnd)
        && std::all_of(transition.conditions.begin(), transition.conditions.end(),
            [this](const AnimatorCondition& condition) { return IsMet(condition); });
}

bool Animator::IsMet(const AnimatorCondition& condition) const {
    const float value = parameter(condition.parameter);
    switch (condition.test) {
    case AnimatorCondition::Test::IsTriggered:
    case AnimatorCondition::Test::IsTrue:
        return value != 0;
    case AnimatorCondition::Test::IsFalse:
        return value == 0;
    case AnimatorCondition::Test::IsAbove:
        return value > condition.value;
    case AnimatorCondition::Test::IsBelow:
        return value < condition.value;
    case AnimatorCondition::Test::Equals:
        return value == condition.value;
    }
    return false;
}

void Animator::Enter(const AnimatorState& state, float seconds, float blendSeconds) {
    ++entries_;
    current_ = &state;
    time_ = seconds;
    blendSeconds_ = blendSeconds;
    blendedSeconds_ = 0;
    hasEnded_ = false;
    const std::vector<AnimationEvent>& events = state.clip.events;
    nextEvent_ = std::find_if(events.begin(), events.end(), [=](const AnimationEvent& event) {
        return event.seconds >= seconds;
    }) - events.begin();

    tracks_.clear();
    for (const AnimationTrack& track : state.clip.tracks)
        tracks_.push_back(track(object()));
    Show();
    if (state.onEnter)
        RunGuarded([&] { state.onEnter(object()); });
}

void Animator::CallEventsUntil(float seconds) {
    const std::vector<AnimationEvent>& events = current_->clip.events;
    const unsigned entry = entries_;
    while (entry == entries_ && nextEvent_ < events.size() && events[nextEvent_].seconds <= seconds) {
        const AnimationEvent& event = events[nextEvent_++];
        RunGuarded([&] { event.call(object()); });
    }
}

void Animator::Show() {
    const float blend = blendSeconds_ > 0 ? std::min(1.f, blendedSeconds_ / blendSeconds_) : 1;
    for (const ShownTrack& track : tracks_)
        track(time_, blend);
}
