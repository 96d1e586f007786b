#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/chopperrace/ChopperRaceGameConfig.h"

#include <memory>

namespace Bomblin::ChopperRace {

// One player's helicopter. Once it has left the picture, it stays where it is.
class ChopperBehavior : public Component {
public:
    // Set by the scene
    std::shared_ptr<const ChopperRaceGameConfig> config = std::make_shared<ChopperRaceGameConfig>();
    Ref<ParticleSystem> downwash; // may be missing

    // On its object
    Ref<RigidBody> body;
    Ref<AudioSource> audioSource;

    int score = 0; // its height in percent
    int maxScore = 0;

    bool isOffScreen() const { return isOffScreen_; }

    void StartRotor() const;
    void StopRotor() const;
    void Fly(float energy) const;            // one impulse
    void Steer(glm::vec2 chestToNose) const; // for one step

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    float TurnRate(glm::vec2 chestToNose) const;

    bool isOffScreen_ = false;
};

} // namespace Bomblin::ChopperRace
