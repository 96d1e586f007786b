#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/core/Time.h"
#include "engine/motion/Mix.h"
#include "games/rhythm/beat/AudioBeatBasedChanger.h"

namespace Rhythm {

// Moves a value to its target on each beat, and lets it ease back to rest in between.
template <class Value> class AudioBeatBasedValueChanger : public AudioBeatBasedChanger {
public:
    float timeToBeat = 0;     // seconds
    float restSmoothTime = 0; // the share of the way back that a second takes

    void OnBeat() override {
        AudioBeatBasedChanger::OnBeat();
        if (!IsActiveAndEnabled())
            return;
        transition_ = Lifetime();
        Forget(MoveTo(NextBeatValue(), transition_));
    }

protected:
    virtual Value CurrentValue() const = 0;
    virtual Value RestValue() const = 0;
    virtual Value NextBeatValue() = 0;
    virtual void Apply(const Value& value) = 0;

    void OnFrame() override {
        if (!isOnBeat)
            Apply(MixOrSwitch(
                CurrentValue(), RestValue(), std::min(restSmoothTime * Now().frameSeconds(), 1.0f)));
    }

private:
    Task<void> MoveTo(Value target, CancellationToken) {
        const Value initial = CurrentValue();
        float way = initial == target ? 1 : 0;
        for (float timer = 0; way < 1; timer += Now().frameSeconds()) {
            way = timer < timeToBeat ? timer / timeToBeat : 1;
            Apply(MixOrSwitch(initial, target, way));
            co_await NextFrame();
        }
        ClaimBeatFinish();
    }

    Lifetime transition_;
};

} // namespace Rhythm
