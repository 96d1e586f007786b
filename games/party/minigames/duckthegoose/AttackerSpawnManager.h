#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "games/party/kit/StandingNose.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameConfig.h"
#include "games/party/minigames/duckthegoose/RaccoonBehaviour.h"

#include <memory>
#include <optional>
#include <vector>

namespace Bomblin::DedoVuva {

// Sends raccoons against one player, ever more often. Their junk starts where this stands. If it knows the
// player's height, that is higher for a taller one: each has to duck as deep as the other.
class AttackerSpawnManager : public Component {
public:
    // Set by the scene and the rule
    int playerIndex = 0;
    std::shared_ptr<const DuckTheGooseGameConfig> gameConfig = std::make_shared<DuckTheGooseGameConfig>();
    glm::vec2 trajectoryApex {0}; // at which they aim at an adult; for the left player the aim is mirrored
    Ref<StandingNose> nose;       // of that player; may be missing
    std::shared_ptr<AudioClip> throwSound;

    void StartSpawn(); // the first at once
    void EndGame();    // all that it has sent goes

    const Ref<RaccoonBehaviour>& raccoon() const { return indicatorSpawned_; } // while one winds up

protected:
    void OnStart() override { heightForAdults_ = transform().position().y; }
    void OnFrame() override;

private:
    void FollowHeight() const;
    void SpawnRaccoon();
    void Throw(const std::optional<Junk>& junk, glm::vec2 raccoonPosition);

    float heightForAdults_ = 0;
    double startTime_ = 0; // in game seconds
    std::optional<double> nextSpawnDeadline_;
    Ref<RaccoonBehaviour> indicatorSpawned_;
    std::vector<Ref<SceneObject>> spawnedObjects_;
};

} // namespace Bomblin::DedoVuva
