#pragma once

#include "engine/core/Rect.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <limits>
#include <vector>

class Graphic;
class UIRectangle;

// Where a player is to stand before a game, and what of the player must be seen there.
class GameSetupBox : public Component {
public:
    enum class PoseOption {
        RightHand,
        LeftHand,
        RightShoe,
        LeftShoe,
        Head,
        RightKnee,
        LeftKnee,
        RightAnkle,
        LeftAnkle,
    };

    // Set by the scene
    Ref<Graphic> successIndicator; // fills when the player stands right; may be missing
    float animDuration = 0.6f;     // seconds

    // Head, hands and feet. Only the sides of the box count, unless one of these is set.
    bool useFullBody = true;
    bool needHeadDetection = false; // the head stays below the upper edge
    bool needClearGround = false;   // the feet stay above the lower edge

    std::vector<PoseOption> requiredPoses; // in place of the full body

    // In metres, as ApparentDistance measures them. Who looks smaller is asked to come nearer.
    float farthest = std::numeric_limits<float>::max();

    // Of both ankles, for a full body. Below the picture's edge, the network still guesses where they are.
    float leastAnkleConfidence = 0;

    Rect PlaceIn(const UIRectangle& container) const; // from its top left corner, y down

    void ShowPassAnimation();
};
