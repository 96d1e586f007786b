#pragma once

#include "pose/body/Pose.h"

#include <span>

// Measures bodies: their scale, and the boxes that everybody else reads. Lengths are inches of a standard
// body. May be used on any thread.
namespace PoseUtils {

using Poses = std::vector<std::shared_ptr<Pose>>;

inline constexpr double kHandExtendDistanceOverForearmRatio = 1 / 3.0;
inline constexpr double kRefHandLengthInInches = 7.5;
inline constexpr double kShoeWidthInInch = 6;
inline constexpr double kAnkleToGroundDisInInch = 5;
inline constexpr double kNoseToHeadTopInInch = 6;
inline constexpr double kNoseToHeadBottomInInch = 4;
inline constexpr double kHeadWidthInInch = 8;
inline constexpr double kExtendSizeInInchForExtendedBox = 3;
inline constexpr double kChestToHeadTopInInchesForExtendedBox = 11;
inline constexpr double kChestToBottomInInchesForExtendedBox = 56;
inline constexpr double kHipToBottomInInchesForExtendedBox = 33;

void PopulatePoses(const Poses& poses);
void PopulatePose(Pose& pose); // everything below, in the order in which one needs the other

// Pixels per inch; 0 where too little of the body is seen.
double ComputePixelsPerInch(const Pose& pose);
double ComputePixelsPerInchForCore(const Pose& pose);

// By each limb of these, if both ends of it are seen.
std::vector<double> PixelsPerInchValuesOfLimbs(const Pose& pose, std::span<const int> limbIndexes);

cv::Rect2d ComputeRawBox(const Pose& pose);
std::array<std::optional<cv::Rect2d>, Pose::kLeftRightIndexes> ComputeShoeBoxes(const Pose& pose);
std::optional<cv::Rect2d> ComputeShoeBox(double pixelsPerInch, const PoseNode& ankle);
std::optional<cv::Rect2d> ComputeHeadBox(const Pose& pose);
std::vector<cv::Point2d> ComputeBodyBox(const Pose& pose);
cv::Rect2d ComputeExtBox(const Pose& pose, bool guessTopAndBottomIfNeeded);
void PopulateHandBoxesAndForearmLines(Pose& pose);

std::shared_ptr<Pose> PickCenterPose(const Poses& poses, int frameWidth); // nearest to the middle, or none
std::shared_ptr<Pose> PickClosestPose(const Poses& poses);                // the one with the largest box

double NodeDistance(const PoseNode& a, const PoseNode& b);
void ScaleNodes(std::span<PoseNode> nodes, float xScale, float yScale);
cv::Point2d Node2PosPoint(const PoseNode& node); // (-1, -1) if it isn't detected

} // namespace PoseUtils
