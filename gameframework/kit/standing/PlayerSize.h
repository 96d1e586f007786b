#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/kit/MovingAverage.h"

#include <glm/glm.hpp>

#include <optional>
#include <vector>

class CvDetectionManager;
class PoseDetection;

// Measures how large each player looks, so that a game can be as hard for a child, near or far, as for an
// adult at the usual distance. It belongs on a stage, where rules ask `SizeOf`: without it, all players count
// as such adults.
class PlayerSize : public Component {
public:
    Ref<CvDetectionManager> detectionManager; // set by the scene

    // To such an adult. Nothing until that player was seen.
    std::optional<float> Of(int playerIndex) const;

protected:
    void OnCreated() override; // so that rules hear of a pose when it is measured

private:
    void Measure(const PoseDetection& detection);

    std::vector<MovingAverage> distances_; // by player
};

// For what stands around a player whose middle is at that x, and is in the right place for an adult. Around
// who looks larger it is spread, so that hands have the same ways and touch nothing on the body or at rest.
glm::vec3 PlaceAroundPlayer(const glm::vec3& adultsPlace, float middle, float size);

// For what players run to: so far from the middle of the picture, but no longer a way for those who stand
// farther off, where the picture is wider.
float RunOfPlayer(float adultsRun, float size);
