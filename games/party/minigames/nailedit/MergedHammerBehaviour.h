/*
 * Moves a big hammer along the midpoint of two hand nodes and switches it on and off. Image and
 * collider change together, so the hammer cannot hit while it is unseen.
 */
#pragma once

#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Toggle.h"
#include "games/party/minigames/nailedit/SwungHammer.h"

namespace Bomblin::NailedIt {

// The big hammer, between both hands.
class MergedHammerBehaviour : public SwungHammer {
public:
    // Set by the scene
    Ref<SceneObject> secondInputNode;
    Ref<ParticleSystem> appearParticleSystem;
    Ref<ParticleSystem> disappearParticleSystem;

    bool ShouldEnableTriggerEnter() override { return true; }

    // It takes a moment to appear, and none to go.
    void Toggle(bool isShown) {
        constexpr float secondsToAppear = 0.6f;
        // Drops a pending appearance first, or a hammer sent away within 0.6 s would still turn up
        // afterwards.
        CancelCalls();
        if (isShown) {
            appearParticleSystem->Play();
            CallAfter(secondsToAppear, [this] { SetUsable(true); });
            return;
        }
        // The collider tells whether the hammer had really appeared; if not, there is nothing to
        // see off.
        if (collider->IsEnabled())
            disappearParticleSystem->Play();
        SetUsable(false);
    }

protected:
    glm::vec3 goal() const override {
        return (inputNode->transform().position() + secondInputNode->transform().position()) / 2.f;
    }

private:
    void SetUsable(bool isUsable) const {
        image->SetActive(isUsable);
        collider->SetEnabled(isUsable);
    }
};

} // namespace Bomblin::NailedIt
