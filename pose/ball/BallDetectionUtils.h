#pragma once

#include "pose/ball/ObjectDetection.h"
#include "pose/body/PlayerPose.h"

class BallDetector;

// Where in a frame to look for the ball: the smaller the region, the larger the network sees it.
namespace BallDetectionUtils {

inline constexpr double kEstimatedHeightInInches = 67;
inline constexpr double kHeightScaleRateForBallDetectionRoiEdge = 1.8;

// Around the player if there is one, otherwise in the whole frame. Boxes are in the frame's pixels.
ObjectDetectionResult DetectBalls(
    const cv::Mat& frame, BallDetector& ballDetector, const PlayerPose* playerPose);

cv::Rect2d ComputeBallDetectionRoi(cv::Size frameSize, const PlayerPose* playerPose);
ObjectDetectionResult DetectBallsInRoi(
    const cv::Mat& frame, BallDetector& ballDetector, const cv::Rect2d& roi);

} // namespace BallDetectionUtils
