#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/minigames/holepatcher/GlassCrackController.h"

#include <memory>

namespace Bomblin::DerivoduVevuv {

struct GlassCrackTargetConfig {
    int playerIndex = 0;
    int quadrantIndex = 0;
    float timeRequirement = 3; // seconds of patching
};

// A crack, which closes for as long as one of its owner's hands is on it.
class GlassCrackTarget : public Component {
public:
    // Set by the template
    Ref<GlassCrackController> look;            // may be missing
    Ref<ParticleSystem> bubblesParticleSystem; // while nobody patches it
    Ref<ParticleSystem> waterfallParticleSystem;
    Ref<ParticleSystem> waterDropsParticleSystem;
    Ref<AudioSource> glassPatchAudioSource; // with the sound of patching
    std::shared_ptr<AudioClip> glassCrackSfx;

    static Template<GlassCrackTarget> StandardTemplate(); // three units wide, until it is scaled

    Event<Ref<GlassCrackTarget>, GlassCrackTargetConfig> targetTimerDidCompleteObserver; // it is patched

    void SetConfig(const GlassCrackTargetConfig& config);
    const GlassCrackTargetConfig& config() const { return config_; }
    void SetTimeRequirement(float seconds);
    void SetPlayer(int playerIndex);
    void RemoveTarget() const { object().Destroy(); }

    // From 1 to 0. Most of the water stops in the first moments.
    float currentFlowRatePercentageOfMaximum() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandleHand(const Ref<Collider>& other, int change);
    void ShowFlow() const;

    GlassCrackTargetConfig config_;
    float timeLeft_ = config_.timeRequirement;
    int inContactColliders_ = 0;
};

} // namespace Bomblin::DerivoduVevuv
