#pragma once

#include "engine/scene/Template.h"
#include "gameframework/kit/body/CustomLabel.h"

class PoseFollower;

struct PlayerOptions {
    CustomLabel::Key player = CustomLabel::Key::Player1;
    bool hitsWithHands = true;
    bool hitsWithLegs = false; // knees and ankles
};

// A player's body in a scene. Every node has its label, and the player's; the parts that hit things have
// colliders on the layer "Pose", tagged "Player1" or "Player2". Whoever makes one says which player it
// follows, and where.
Template<PoseFollower> PlayerTemplate(const PlayerOptions& options = {});
