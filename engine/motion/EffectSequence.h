#pragma once

#include "engine/async/Event.h"
#include "engine/motion/EffectStep.h"
#include "engine/scene/Component.h"

#include <stdexcept>
#include <vector>

// Several effects that belong together: what is seen, heard and done when something breaks, lands or wins.
// Steps start at their own times after Play.
//
//     object.Add<EffectSequence>([&](EffectSequence& effects) {
//         effects.Add<SoundStep>([&](SoundStep& step) { step.clip = crack; });
//         effects.Add<PropertyStep<float>>([&](auto& step) { step.property = AlphaOf(cover); ... });
//     });
class EffectSequence : public Component {
public:
    Event<> completed; // when the last step has ended, not after Stop

    template <class Step> Step& Add(const std::function<void(Step&)>& fill = {}) {
        auto step = std::make_unique<Step>();
        Step& added = *step;
        steps_.push_back(std::move(step));
        if (fill)
            fill(added);
        return added;
    }

    // The first step of a kind, with that label. Throws if there is none.
    template <class Step> Step& Find(std::string_view label) const {
        for (const std::unique_ptr<EffectStep>& step : steps_)
            if (auto* found = dynamic_cast<Step*>(step.get()); found && found->label == label)
                return *found;
        throw std::runtime_error("There is no effect labelled \"" + std::string(label) + '"');
    }

    // Switches all steps of a kind on or off.
    template <class Step> void SetEnabled(bool isEnabled) {
        for (const std::unique_ptr<EffectStep>& step : steps_)
            if (dynamic_cast<Step*>(step.get()))
                step->isEnabled = isEnabled;
    }
    using Component::SetEnabled;

    PlayDirection direction =
        PlayDirection::Forwards; // of the next Play; backwards, the last step is the first

    // At the place of the object, or at a point of the world. Playing again begins anew.
    void Play(float intensity = 1);
    void PlayAt(const glm::vec3& position, float intensity = 1);
    void Stop(); // also what goes on after the last step, such as a trail
    bool IsPlaying() const { return isPlaying_; }
    float totalSeconds() const;

private:
    float StartOf(const EffectStep& step) const;

    std::vector<std::unique_ptr<EffectStep>> steps_;
    bool isPlaying_ = false;
};
