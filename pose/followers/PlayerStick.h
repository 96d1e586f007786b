#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class CvDetectionManager;
class EdgeCollider;
class LineRenderer;
class PoseDetection;
class UIRectangle;

// A line along a limb of a player, seen as long as the limb is.
class PlayerStick : public Component {
public:
    // Set by the scene, or by the game right after it has made the piece
    Ref<CvDetectionManager> cvDetectionManager;
    Ref<UIRectangle> videoFrameRect; // where the camera's picture is seen
    int playerIndex = 0;
    int startNodeIndex = 0;
    int endNodeIndex = 0;
    float startRatio = 0; // of the way from the one node to the other
    float endRatio = 1;
    Ref<LineRenderer> lineRenderer;
    Ref<EdgeCollider> edgeCollider2D; // may be missing

protected:
    void OnStart() override;

private:
    bool UpdateStick(const PoseDetection& detection);
};
