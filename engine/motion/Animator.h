#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/scene/Component.h"

#include <map>

class Animator;

// When an animator goes on to another state: conditions on its parameters.
struct AnimatorCondition {
    enum class Test { IsTriggered, IsTrue, IsFalse, IsAbove, IsBelow, Equals };

    std::string parameter;
    Test test = Test::IsTriggered;
    float value = 0;
};

struct AnimatorTransition {
    std::string to;
    std::vector<AnimatorCondition> conditions = {}; // all of them
    bool waitsForEnd = false;                       // of the clip, or of its first round
    float blendSeconds = 0;
};

struct AnimatorState {
    AnimationClip clip; // the state has its name
    std::vector<AnimatorTransition> transitions = {};
    float speed = 1;
    std::function<void(SceneObject&)> onEnter = {};
};

// Plays one clip at a time, and changes between them by its parameters. It begins with the first state,
// anew whenever it is switched on, unless another one is played. Triggers stay set until a transition uses
// them.
class Animator : public Component {
public:
    // Set by the scene
    std::vector<AnimatorState> states;
    std::vector<AnimatorTransition> fromAnyState; // but not to the same one

    float speed = 1; // of everything, events too

    void SetTrigger(const std::string& name) { parameters_[name] = 1; }
    void ResetTrigger(const std::string& name) { parameters_[name] = 0; }
    void SetBool(const std::string& name, bool value) { parameters_[name] = value; }
    void SetInt(const std::string& name, int value) { parameters_[name] = float(value); }
    void SetFloat(const std::string& name, float value) { parameters_[name] = value; }
    float parameter(const std::string& name) const; // 0 if it was never set
    bool IsSet(const std::string& name) const { return parameter(name) != 0; }

    // From a part of its clip on. Throws if there is no such state.
    void Play(std::string_view state, float fraction = 0);
    std::string currentState() const; // none before the first frame
    float fraction() const;           // of the present clip

    // Also of an animator that was never created, in a template. Throws if there is no such clip.
    const AnimationClip& clip(std::string_view name) const;

protected:
    void OnFrame() override;
    void OnDisabled() override { current_ = nullptr; }

private:
    void FollowTransition();
    const AnimatorTransition* FindTransition() const;
    bool IsMet(const AnimatorTransition& transition) const;
    bool IsMet(const AnimatorCondition& condition) const;
    void Enter(const AnimatorState& state, float seconds, float blendSeconds);
    void CallEventsUntil(float seconds);
    void Show();

    std::map<std::string, float> parameters_;
    const AnimatorState* current_ = nullptr;
    float time_ = 0; // within the clip
    float blendedSeconds_ = 0;
    float blendSeconds_ = 0;
    bool hasEnded_ = false;
    std::size_t nextEvent_ = 0;
    unsigned entries_ = 0; // counted, to notice that an event has left the state
    std::vector<ShownTrack> tracks_;
};
