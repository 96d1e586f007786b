#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameConfig.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Bomblin::DedoVuva {

struct NestBehaviourConfig {
    int playerIndex = 0;
    Ref<SceneObject> inputNode;
    glm::vec3 offsetFromNode {0};
};

// The nest on a player's head. It follows sideways at once, and softly up and down.
class NestBehaviour : public Component {
public:
    // Set by the template
    Ref<SceneObject> sprite;
    Ref<SceneObject> goose;               // within the sprite; may be missing
    std::vector<Ref<Animator>> animators; // get "hit", "opponentHit" and "percentageHealth"

    std::shared_ptr<const DuckTheGooseGameConfig> gameConfig = std::make_shared<DuckTheGooseGameConfig>();

    Event<int, glm::vec2> onCollidedWithAttacker; // the player's index, and where the nest is

    void SetConfig(const NestBehaviourConfig& config) { config_ = config; }
    void SignalHit(AudioSource& source) const;
    void SignalOpponentHit() const;
    void SignalDestroyed(AudioSource& source);
    void UpdatePercentageHealth(float fraction) const; // the goose sinks into its nest

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void HandleContact(const Contact& contact);
    void ShedFeathers(int count) const;
    void SetTrigger(const std::string& name) const;

    std::optional<NestBehaviourConfig> config_;
    float yVelocity_ = 0;
    bool isDestroyed_ = false;
};

} // namespace Bomblin::DedoVuva
