#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/pong/simulation/SimulationEvents.h"

class AudioSourceManager;
class SceneObject;

namespace VidirIror {

class BallRenderer;
class QuantumRunnerManager;

// Shows the simulation's ball. What predicted events switch is read from the state in every frame, since
// nothing takes back an event that turns out not to happen.
class VidirIrorBallAnimation : public Component {
public:
    // Set by the scene
    Ref<QuantumRunnerManager> quantumRunnerManager;
    Ref<AudioSourceManager> audioSourceManager;
    Ref<BallRenderer> ball; // on the same object
    Ref<SceneObject> ballPositionIndicator;

protected:
    void OnCreated() override;

private:
    void Follow();
    void OnBallStateChanged(const EventVidirIrorBallStateChanged& event);
    void SoundBounce(const SphereBody& body);
    Task<void> ShowBall(CancellationToken appearance);
    void HideBall();

    Fixed3 lastVelocity_;
    bool isVisible_ = false;
    float size_ = 0; // from 0 to 1
    Lifetime appearance_;
};

} // namespace VidirIror
