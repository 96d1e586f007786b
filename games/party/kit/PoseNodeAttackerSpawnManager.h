/*
 * Keeps a clock by physics steps and, when a spawn is due, makes an attacker if the player was in
 * the last detection and a body point and a template can be had. StartSpawn fills both pools;
 * after that HandlePoseDetected must be called with the detections, as it sets off the first spawn
 * and passes each detection on to the attackers. A spawn takes its point and template out of the
 * pools, and the derived class puts them back through the two Return methods.
 */
#pragma once

#include "engine/async/Event.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/kit/PoseNodeAttacker.h"
#include "pose/body/PoseDetection.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <set>
#include <vector>

namespace Bomblin {

// Sends attackers against one player, each at a point of the body that is seen and has none yet. A derived
// class makes them, and says when one has given its point and its template back.
template <std::derived_from<PoseNodeAttacker> T> class PoseNodeAttackerSpawnManager : public Component {
public:
    using NodeKey = CustomLabel::Key;
    using NodeKeys = std::vector<NodeKey>;
    using TimeUntilNextSpawn = std::function<float()>; // seconds

    struct Settings {
        int playerIndex = 0;
        Ref<PoseFollower> poseFollower;
        std::vector<Template<T>> attackerTemplates;
        TimeUntilNextSpawn timeUntilNextSpawn = {}; // without one, they come ever faster
        NodeKeys normalNodeKeys {
            NodeKey::RightWrist, NodeKey::LeftWrist, NodeKey::RightKnee, NodeKey::LeftKnee};
        NodeKeys hardNodeKeys {NodeKey::Nose, NodeKey::Chest, NodeKey::LeftShoulder, NodeKey::RightShoulder,
            NodeKey::RightEar, NodeKey::LeftEar};
        bool sampleAttackerWithReplacement = true; // else each template is in play once at most
    };

    Event<ScoreChangedEvent> scoreChanged;

    // The first one comes when the player is seen.
    void StartSpawn(Settings settings) {
        settings_ = std::move(settings);
        validNodes_.insert(settings_.normalNodeKeys.begin(), settings_.normalNodeKeys.end());
        validNodes_.insert(settings_.hardNodeKeys.begin(), settings_.hardNodeKeys.end());
        availableNodeLabels_ = validNodes_;
        for (int index = 0; index < int(settings_.attackerTemplates.size()); ++index)
            availableAttackerIndices_.insert(index);
        elapsedGameTime = 0;
    }

    void HandlePoseDetected(const PoseDetection& detection) {
        lastDetectionIncludedPose_ = detection.GetPlayerPose(settings_.playerIndex) != nullptr;
        // Until a detection includes the player the time is left empty, so the clock sets off
        // nothing. Once an attacker has been made, AttemptSpawn sets it instead, and losing sight
        // of the player does not restart the pace.
        if (lastDetectionIncludedPose_ && !hasSpawnedInitial_)
            nextSpawnTime = elapsedGameTime;

        // Refs that are empty by now go first, since the loop below calls through each one without
        // a check.
        std::erase(attackers_, Ref<T>());
        for (const Ref<T>& attacker : std::vector(attackers_)) // to which others may be added meanwhile
            attacker->PoseDetected(detection);
    }

    void StopSpawn() { spawnStopped_ = true; } // those that are there stay

    void EndGame() {
        for (const Ref<T>& attacker : attackers_)
            if (attacker)
                attacker->object().Destroy();
    }

protected:
    virtual T& SpawnAttacker(int playerIndex, NodeKey nodeToAttackKey, SceneObject& nodeToAttack,
        int attackerTemplateIndex, const std::set<NodeKey>& validNodes) = 0;

    // Once a spawn has lacked one of these, each that comes back is used at once.
    void ReturnPoseNodeKeyToAvailablePool(NodeKey keyToReturn) {
        availableNodeLabels_.insert(keyToReturn);
        if (isAwaitingPoseNodesAvailable_)
            AttemptSpawn();
    }

    void ReturnAttackerTemplateIndexToAvailablePool(int attackerTemplateIndex) {
        availableAttackerIndices_.insert(attackerTemplateIndex);
        if (isAwaitingAttackerTemplateAvailable_)
            AttemptSpawn();
    }

    // From `first` at the start to `last` after so many seconds.
    float OverTime(float first, float last, int seconds) const {
        // With 4, 2 and 60 it gives 3 after 30 seconds, and stays at 2 from 60 seconds on.
        return glm::mix(first, last, std::min(elapsedGameTime / float(seconds), 1.f));
    }

    const Template<T>& attackerTemplate(int index) const { return settings_.attackerTemplates.at(index); }

    void OnPhysicsStep() override {
        elapsedGameTime += Time::physicsStepSeconds;
        if (nextSpawnTime && elapsedGameTime >= *nextSpawnTime)
            AttemptSpawn();
    }

    int currentObjectsOnPlayer = 0; // kept by the derived class
    float elapsedGameTime = 0;
    std::optional<float> nextSpawnTime; // by that clock

private:
    // Despite the names these are seconds between spawns, so a lower value is faster.
    static constexpr float startingSpawnRate = 5;
    static constexpr float minSpawnRate = 2.5f;
    static constexpr float spawnRateIncreasePerSpawn = 0.5f;
    static constexpr float reduceTimePerMissingObjectOnPlayer = 0.25f;

    // One that fails stays due.
    void AttemptSpawn() {
        // Leaves nextSpawnTime as it is, so a spawn that came due while the player was out of
        // sight is tried again at each physics step, and can succeed once a detection has the
        // player again.
        if (spawnStopped_ || !lastDetectionIncludedPose_)
            return;
        const std::optional<NodeKey> key = ChooseNode();
        if (!key) {
            if (!isAwaitingPoseNodesAvailable_)
                Log(LogLevel::Line, "Return early");
            isAwaitingPoseNodesAvailable_ = true;
            return;
        }
        const std::optional<int> index = ChooseTemplate();
        if (!index) {
            isAwaitingAttackerTemplateAvailable_ = true;
            return;
        }

        // Both are taken only now that both have been found: a point removed before a lack of
        // templates showed would be lost to the pool, as no attacker would give it back.
        availableNodeLabels_.erase(*key);
        availableAttackerIndices_.erase(*index);
        SceneObject& node = *settings_.poseFollower->GetPoseNodeObject(*key);
        attackers_.push_back(SpawnAttacker(settings_.playerIndex, *key, node, *index, validNodes_));
        hasSpawnedInitial_ = true;
        // Comes after SpawnAttacker, so that an attacker which that method has added to
        // currentObjectsOnPlayer already counts in the interval.
        nextSpawnTime = elapsedGameTime + NextInterval();
    }

    std::optional<NodeKey> ChooseNode() const {
        // The shuffle works on a copy, so the pool keeps its points; the first in that order with
        // an active object is a random choice among those in sight.
        NodeKeys keys(availableNodeLabels_.begin(), availableNodeLabels_.end());
        Rng().Shuffle(keys);
        for (const NodeKey key : keys)
            if (const Ref<SceneObject> node = settings_.poseFollower->GetPoseNodeObject(key);
                node && node->IsActive())
                return key;
        return std::nullopt;
    }

    std::optional<int> ChooseTemplate() const {
        // With replacement the draw is from all templates, and the pool of free ones is not
        // consulted. Without any templates that pool is empty too, and the spawn waits.
        if (settings_.sampleAttackerWithReplacement && !settings_.attackerTemplates.empty())
            return int(Rng().Below(settings_.attackerTemplates.size()));
        if (availableAttackerIndices_.empty())
            return std::nullopt;
        return *std::next(
            availableAttackerIndices_.begin(), int(Rng().Below(availableAttackerIndices_.size())));
    }

    float NextInterval() {
        if (settings_.timeUntilNextSpawn)
            return settings_.timeUntilNextSpawn();
        // With the ten default points and one attacker counted, the first interval is 5 - 0.5 =
        // 4.5, less 0.25 for each of 9 free points, which is 2.25 and is raised to 2.5. With all
        // ten taken it would be 4.5.
        currentSpawnInterval_ = std::max(0.f, currentSpawnInterval_ - spawnRateIncreasePerSpawn);
        const int freeNodes = std::max(0, int(validNodes_.size()) - currentObjectsOnPlayer);
        return std::max(
            minSpawnRate, currentSpawnInterval_ - reduceTimePerMissingObjectOnPlayer * float(freeNodes));
    }

    Settings settings_;
    std::set<NodeKey> validNodes_;
    std::set<NodeKey> availableNodeLabels_;
    std::set<int> availableAttackerIndices_;
    std::vector<Ref<T>> attackers_;
    float currentSpawnInterval_ = startingSpawnRate;
    bool hasSpawnedInitial_ = false;
    bool lastDetectionIncludedPose_ = false;
    bool isAwaitingPoseNodesAvailable_ = false; // these two stay set
    bool isAwaitingAttackerTemplateAvailable_ = false;
    bool spawnStopped_ = false;
};

} // namespace Bomblin
