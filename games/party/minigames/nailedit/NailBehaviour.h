#pragma once

#include "engine/async/Event.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/nailedit/NailedItGameConfig.h"

#include <memory>
#include <optional>
#include <vector>

namespace Bomblin::NailedIt {

// A nail, whose head is a trigger for hammers that come down on it.
class NailBehaviour : public Component {
public:
    enum class State { Preparing, Shown, Hammered, GrownTooHigh };

    // Set by the scene
    std::shared_ptr<const NailedItGameConfig> config = std::make_shared<NailedItGameConfig>();
    Ref<SceneObject> image;
    Ref<SceneObject> shaft;               // of the image, one unit long, and scaled to end; may be missing
    float shaftEnd = 0;                   // at this height
    std::vector<Ref<Animator>> animators; // get "hit"
    Ref<ParticleSystem> hitEffect;
    Ref<ParticleSystem> hammeredEffect;     // when it is all in
    Ref<ParticleSystem> grownTooHighEffect; // when it is all out
    float secondsToSpinOff = 0;             // then; 0: it is gone at once

    Event<float> hitObserver; // from how high above it the hammer was swung

    int positionY = 0; // steps deeper than at the start

    State state() const { return state_; }
    bool IsComplete() const { return state_ == State::Hammered || state_ == State::GrownTooHigh; }
    glm::vec3 GetColliderTopCenter() const;

    void Show();              // unless it is complete
    void SinkTo(float depth); // below where the scene has put it
    void SetProgressComplete(bool isHammeredIn);

protected:
    void OnCreated() override;

private:
    void HandleTrigger(const Collider& other);

    Ref<Collider> collider_;
    float depth_ = 0;
    State state_ = State::Preparing;
    std::optional<double> lastHitTime_; // in physics seconds
};

} // namespace Bomblin::NailedIt
