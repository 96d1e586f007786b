#pragma once

#include "engine/scene/SceneObject.h"

class PlayerSize;
struct StageEquipment;

// Belongs on the object of a hand's collider if the hand is to hit only while it moves. One at rest trembles
// with the detection, and things come to it by themselves.
class StrikingHand : public Component {
public:
    // Set by the scene
    Ref<SceneObject> node;      // of the player's body; its speed counts, not that of a tool that chases it
    Ref<PlayerSize> playerSize; // may be missing
    int playerIndex = 0;
    float slowestStrike = 0.5f; // units of the world a second, for an adult at the usual distance

    bool IsStriking() const;

protected:
    void OnPhysicsStep() override; // so that a pose counts for what it touches

private:
    std::optional<glm::vec3> place_;
    glm::vec3 velocity_ {0};
};

void AddStrikingHand(SceneObject& hand, SceneObject& node, const StageEquipment& stage, int playerIndex);

// To both hands of a player whose hands are nodes of the body themselves, as those of PlayerTemplate are.
void AddStrikingHands(SceneObject& player, const StageEquipment& stage, int playerIndex);

// Hands without that component hit with every touch.
inline bool IsStriking(const SceneObject& hand) {
    const Ref<StrikingHand> striking = hand.Find<StrikingHand>();
    return !striking || striking->IsStriking();
}
