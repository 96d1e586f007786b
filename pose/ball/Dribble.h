#pragma once

#include "pose/ball/DribbleType.h"
#include "pose/ball/ObjectFlow.h"

enum class DribbleDetectionState {
    GoingUp, // the ball rises after the bounce
    Done,
};

// A ball went down, bounced and came up again.
class Dribble {
public:
    int id = 0;
    std::vector<ObjectFlowItem> items;      // the ball's way, the newest first
    std::optional<ObjectFlowItem> nextItem; // with which it was over
    std::optional<ObjectFlowItem> prevItem; // before the items, if the ball had come up there, too
    DribbleDetectionState state = DribbleDetectionState::GoingUp;
    double startGoingUpTime = 0; // when it bounced, in seconds since the start
    int flowId = 0;
    double flowMoveRate = 0;
    double estKneeY = 0; // in pixels of the frame; 0 if no knee was seen
    int playerIndex = 0;

    // Known when it is done.
    double avgBallSize = 0;        // pixels
    double ballMoveRatioSpeed = 0; // to the right of the frame, in ball sizes a second
    DribbleType type = DribbleType::Unknown;
    // How sure the left hand was at the ball while it fell and while it rose; -1 if no arm was seen.
    double leftDroppingProb = -1;
    double leftGoingUpProb = -1;

    void ComputeInfoInDroppingPhase(); // whose ball it is
    void Summarize(bool reverseLeftRight);
};
