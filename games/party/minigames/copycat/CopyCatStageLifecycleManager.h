#pragma once

#include "engine/async/Event.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

namespace Bomblin::CopyCat {

enum class StageLifecycleState {
    AwaitBegin,
    AwaitEnd,
    HintBegin,
    HintEnd,
    YourTurnBegin,
    YourTurnEnd,
    VerdictShow,
    VerdictEnd,
};

// Passes on the events of the animator on its object, which times the rounds.
class CopyCatStageLifecycleManager : public Component {
public:
    Event<StageLifecycleState> animationStateChanged;

    Animator& animator() const { return *object().Find<Animator>(); }
    void StateChanged(StageLifecycleState newState) const { animationStateChanged.Raise(newState); }
};

} // namespace Bomblin::CopyCat
