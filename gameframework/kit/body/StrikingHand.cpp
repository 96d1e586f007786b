/*
 * Decides from a hand's smoothed speed whether its touch counts as a strike. Physics steps update
 * the velocity, and IsStriking compares it with a limit. AddStrikingHand fills in what both need.
 */
#include "gameframework/kit/body/StrikingHand.h"

#include "engine/core/Smoothing.h"
#include "gameframework/ingame/StageEquipment.h"
#include "gameframework/kit/standing/PlayerSize.h"

constexpr float smoothingSeconds = 0.1f; // over several poses, for each is off by a pixel or two

bool StrikingHand::IsStriking() const {
    // A missing size counts as 1; at size 0.5 a speed of 0.25 is enough by default.
    const float size = playerSize ? playerSize->Of(playerIndex).value_or(1) : 1;
    return glm::length(velocity_) >= slowestStrike * size;
}

void AddStrikingHand(SceneObject& hand, SceneObject& node, const StageEquipment& stage, int playerIndex) {
    StrikingHand& striking = hand.Add<StrikingHand>();
    striking.node = node;
    striking.playerSize = stage.playerSize;
    striking.playerIndex = playerIndex;
}

void AddStrikingHands(SceneObject& player, const StageEquipment& stage, int playerIndex) {
    for (const char* name : {"LeftHand", "RightHand"}) {
        SceneObject& hand = *player.FindNamed(name, Search::InactiveToo);
        AddStrikingHand(hand, hand, stage, playerIndex);
    }
}

void StrikingHand::OnPhysicsStep() {
    const glm::vec3 goal = node->transform().position();
    // The first step starts at the goal itself, as a start elsewhere would look like movement.
    place_ = SmoothDamp(place_.value_or(goal), goal, velocity_, smoothingSeconds, Time::physicsStepSeconds);
}
