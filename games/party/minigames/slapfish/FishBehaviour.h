#pragma once

#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "games/party/kit/IDestructibleObject.h"
#include "games/party/minigames/slapfish/SlapFishGameConfig.h"

#include <memory>
#include <optional>

namespace Bomblin::SlapFish {

struct FishConfig {
    Ref<Collider> opponentHeadCollider;
    int intendedPlayerIndex = 0; // on whose side it leaps
};

// Leaps, and hangs in the air under a part of gravity. It passes through heads, until a hand has hit it hard
// enough: then it is a danger to the other player's.
class FishBehaviour : public Component, public IDestructibleObject {
public:
    static constexpr const char* tag = "NestAttacker";

    // Set by the template
    Ref<SceneObject> picture;          // turns with its flight; without one, the whole fish does
    Ref<ParticleSystem> trail;         // while it attacks; may be missing
    Ref<Animator> animationController; // gets "isAttacking"

    std::shared_ptr<const SlapFishGameConfig> gameConfig = std::make_shared<SlapFishGameConfig>();

    void SetConfig(const FishConfig& config); // and leaps
    const FishConfig& config() const { return config_; }
    bool CanAttackPlayerAtIndex(int playerIndex) const { return canAttackPlayerAtIndex_ == playerIndex; }
    bool IsAttacking() const { return canAttackPlayerAtIndex_.has_value(); }
    bool enabledCollider() const { return collider_->IsEnabled(); } // it can be slapped

    // How fast it lives: gravity pulls it by so much, and slower fish are heavier.
    float timeScale() const { return timeScale_; }
    void SetTimeScale(float timeScale);

    void OnCollideWithDestructiveBoundary(Collider& boundary) override;

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    void Quicken(float factor);
    void BecomeSlappable();
    void Face(glm::vec2 velocity) const;
    void HandleContact(const Contact& contact);

    Ref<RigidBody> body_;
    Ref<Collider> collider_;
    FishConfig config_;
    std::optional<int> canAttackPlayerAtIndex_;
    float timeScale_ = 1;
};

} // namespace Bomblin::SlapFish
