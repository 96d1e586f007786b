#pragma once

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/motion/Animator.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <memory>

namespace Bomblin::DedoVuva {

struct NestAttackerConfig {
    Ref<SceneObject> targetNode;
    float speed = 1;
    bool updateTrajectoryInFlight = false;
    int playerIndex = 0;
};

// A bird for a scene with depth: it struts about, flies at its target, pecks, and flies off into the
// distance. Its object has a body and a collider.
class Attacker : public Component {
public:
    // Set by the template
    Ref<Animator> animator; // gets "xSpeed", "InitiateAttack" and "ArrivedAtTarget"
    Template<LineRenderer> trajectoryLineTemplate;
    std::shared_ptr<AudioClip> initiateAttackAudioClip;

    void SetConfig(const NestAttackerConfig& config) { config_ = config; } // before it starts

protected:
    void OnStart() override { Forget(Act()); }
    void OnFrame() override;

private:
    Task<void> Act();
    Task<void> Walk();
    Task<void> Attack();
    Task<void> FlyOff();
    void Aim();
    void FlashTrajectory() const;
    void SetVelocity(glm::vec3 velocity);

    NestAttackerConfig config_;
    glm::vec3 targetLocation_ {0};
    float depthVelocity_ = 0; // its body knows only the plane
};

} // namespace Bomblin::DedoVuva
