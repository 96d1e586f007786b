/*
 * Derives a body's scale from its detected nodes, and from both of these the boxes around shoes,
 * head, hands and the whole body. PopulatePose runs the steps and stores the results in the pose,
 * where later steps read them, so the scale has to come first. A scale of 0 means that it is
 * unknown: boxes that need it are then left out or sized in another way. The remaining functions
 * pick one pose out of several, or measure and convert single nodes.
 */
#include "pose/body/PoseUtils.h"

#include "pose/common/BasicUtils.h"
#include "pose/common/OpenCVUtils.h"

#include <numeric>

namespace PoseUtils {

// The face is left out: its limbs are short, so a pixel matters too much.
static constexpr std::array limbIndexesForPixelsPerInchComputation {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
static constexpr std::array limbIndexesForPixelsPerInchForCoreComputation {0, 1}; // the shoulders

// The list must not hold null pointers, as each one is dereferenced.
void PopulatePoses(const Poses& poses) {
    for (const std::shared_ptr<Pose>& pose : poses)
        PopulatePose(*pose);
}

void PopulatePose(Pose& pose) {
    pose.pixelsPerInch = ComputePixelsPerInch(pose);
    pose.pixelsPerInchForCore = ComputePixelsPerInchForCore(pose);
    pose.rawBox = ComputeRawBox(pose);
    pose.shoeBoxes = ComputeShoeBoxes(pose);
    pose.headBox = ComputeHeadBox(pose);
    pose.bodyBox = ComputeBodyBox(pose);
    // Both calls read the raw box, the shoe boxes and the head box from the pose, so those must be
    // stored by now.
    pose.extBox = ComputeExtBox(pose, false);
    pose.estBox = ComputeExtBox(pose, true);
    PopulateHandBoxesAndForearmLines(pose);
    pose.populated = true;
}

std::vector<double> PixelsPerInchValuesOfLimbs(const Pose& pose, std::span<const int> limbIndexes) {
    std::vector<double> values;
    for (const int limb : limbIndexes) {
        const PoseNode& a = pose.nodes[PoseConfig::limbToNodeIndexes.at(limb)[0]];
        const PoseNode& b = pose.nodes[PoseConfig::limbToNodeIndexes.at(limb)[1]];
        // A shoulder limb of 75 pixels, with 7.5 inches as its reference, gives 10. Limbs with an
        // unseen end add nothing, so the result may be empty.
        if (a.isDetected && b.isDetected)
            values.push_back(NodeDistance(a, b) / (PoseConfig::limbRefSize[limb] + 1e-9));
    }
    return values;
}

// Limbs that point at the camera look short, and a wrong node may make one look far too long. So neither
// the longest quarter counts nor the shorter half.
double ComputePixelsPerInch(const Pose& pose) {
    std::vector<double> values = PixelsPerInchValuesOfLimbs(pose, limbIndexesForPixelsPerInchComputation);
    std::sort(values.begin(), values.end(), std::greater());

    // With the values 10, 8, 6 and 4, first is 1 and count is 1, so 8 alone is averaged. Two
    // values leave the larger one. A single value gives a count of 0, and so a scale of 0.
    const std::size_t first = values.size() / 4;
    const std::size_t count = values.size() / 2 - first;
    const std::span<double> counted = std::span(values).subspan(first, count);
    // The tiny addend turns an empty range into 0 / 1e-9, which is 0, instead of 0 / 0.
    return std::accumulate(counted.begin(), counted.end(), 0.0) / (double(count) + 1e-9);
}

// With one shoulder limb seen, its value is the result; with none, Average gives 0.
double ComputePixelsPerInchForCore(const Pose& pose) {
    return BasicUtils::Average(
        PixelsPerInchValuesOfLimbs(pose, limbIndexesForPixelsPerInchForCoreComputation));
}

cv::Rect2d ComputeRawBox(const Pose& pose) {
    // The optional marks that no node has been met yet. Starting from an empty rectangle instead
    // would pull every box towards the origin.
    std::optional<cv::Rect2d> box;
    for (const PoseNode& node : pose.nodes)
        if (node.isDetected)
            box = box ? OpenCVUtils::Join(*box, node.ToPoint()) : cv::Rect2d(node.x, node.y, 0, 0);
    return box.value_or(cv::Rect2d());
}

std::array<std::optional<cv::Rect2d>, Pose::kLeftRightIndexes> ComputeShoeBoxes(const Pose& pose) {
    return {ComputeShoeBox(pose.pixelsPerInch, pose.LeftAnkle()),
        ComputeShoeBox(pose.pixelsPerInch, pose.RightAnkle())};
}

std::optional<cv::Rect2d> ComputeShoeBox(double pixelsPerInch, const PoseNode& ankle) {
    if (pixelsPerInch == 0 || !ankle.isDetected)
        return std::nullopt;
    // The box is centred on the ankle sideways and reaches down from it. At 10 pixels per inch, an
    // ankle at (150, 704) gives a left edge of 120, a width of 60 and a height of 50.
    const double width = kShoeWidthInInch * pixelsPerInch;
    return cv::Rect2d(ankle.x - width / 2, ankle.y, width, kAnkleToGroundDisInInch * pixelsPerInch);
}

std::optional<cv::Rect2d> ComputeHeadBox(const Pose& pose) {
    const double scale = pose.pixelsPerInch;
    const PoseNode& nose = pose.Nose();
    if (scale == 0 || !nose.isDetected)
        return std::nullopt;
    // The nose is not in the middle of the height: 6 inches lie above it and 4 below. The box
    // isn't clipped, so its top may be negative.
    return cv::Rect2d(nose.x - kHeadWidthInInch / 2 * scale, nose.y - kNoseToHeadTopInInch * scale,
        kHeadWidthInInch * scale, (kNoseToHeadTopInInch + kNoseToHeadBottomInInch) * scale);
}

std::vector<cv::Point2d> ComputeBodyBox(const Pose& pose) {
    std::vector<cv::Point2d> outline;
    outline.reserve(5);
    // This order goes round the torso, so that the points form an outline whose edges don't cross
    // on an upright body.
    for (const PoseNode* node :
        {&pose.RightShoulder(), &pose.Chest(), &pose.LeftShoulder(), &pose.LeftHip(), &pose.RightHip()})
        if (node->isDetected)
            outline.push_back(node->ToPoint());
    // One of the five nodes may be missing; with fewer than four points there is no outline at
    // all.
    if (outline.size() < 4)
        outline.clear();
    return outline;
}

// Negative inches give a point above, since rows grow downwards.
static cv::Point2d PointBelow(const cv::Point2d& point, double inches, double pixelsPerInch) {
    return {point.x, point.y + inches * pixelsPerInch};
}

// The hips are nearer to the ground than the chest, so they are preferred as the start of the
// guess.
static cv::Point2d GuessBottom(const Pose& pose) {
    if (const std::optional<cv::Point2d> hips = pose.HipCenter())
        return PointBelow(*hips, kHipToBottomInInchesForExtendedBox, pose.pixelsPerInch);
    return PointBelow(pose.Chest().ToPoint(), kChestToBottomInInchesForExtendedBox, pose.pixelsPerInch);
}

// The union of cv::Rect2d leaves out boxes without an area.
static cv::Rect2d Join(const cv::Rect2d& a, const cv::Rect2d& b) {
    return OpenCVUtils::Join(OpenCVUtils::Join(a, b.tl()), b.br());
}

cv::Rect2d ComputeExtBox(const Pose& pose, bool guessTopAndBottomIfNeeded) {
    const double scale = pose.pixelsPerInch;
    // Without a scale there is neither a margin nor a guess, as both are lengths in inches.
    const bool canGuess = guessTopAndBottomIfNeeded && scale > 0;
    const double margin = scale > 0 ? kExtendSizeInInchForExtendedBox * scale : 0;
    const cv::Rect2d rawBox = pose.rawBox.value_or(cv::Rect2d());
    cv::Rect2d box(
        rawBox.x - margin, rawBox.y - margin, rawBox.width + 2 * margin, rawBox.height + 2 * margin);

    // A measured head box takes precedence. The guess adds a single point 11 inches above the
    // chest, which moves the top edge only if the box doesn't reach that far already.
    if (pose.headBox)
        box = Join(box, *pose.headBox);
    else if (canGuess)
        box = OpenCVUtils::Join(
            box, PointBelow(pose.Chest().ToPoint(), -kChestToHeadTopInInchesForExtendedBox, scale));

    for (const std::optional<cv::Rect2d>& shoeBox : pose.shoeBoxes)
        if (shoeBox)
            box = Join(box, *shoeBox);
    // One shoe box is enough to show where the body ends, so the bottom is guessed only when both
    // are missing.
    if (!pose.shoeBoxes[Pose::kLeftIndex] && !pose.shoeBoxes[Pose::kRightIndex] && canGuess)
        box = OpenCVUtils::Join(box, GuessBottom(pose));
    return box;
}

void PopulateHandBoxesAndForearmLines(Pose& pose) {
    for (int side = 0; side < Pose::kLeftRightIndexes; ++side) {
        const PoseNode& wrist = *pose.WristList()[side];
        const PoseNode& elbow = *pose.ElbowList()[side];
        if (!wrist.isDetected || !elbow.isDetected)
            continue;
        // Without a scale, half the side is a third of the forearm: a forearm of 30 pixels gives a
        // box 20 wide.
        const double halfSide = pose.pixelsPerInch > 0
            ? kRefHandLengthInInches * pose.pixelsPerInch / 2
            : NodeDistance(elbow, wrist) * kHandExtendDistanceOverForearmRatio;
        // A ratio above 1 goes on past the wrist. With the elbow at x = 100 and the wrist at 130,
        // the centre is at 140.
        const cv::Point2d center = BasicUtils::InterpolatePoints(
            elbow.ToPoint(), wrist.ToPoint(), 1 + kHandExtendDistanceOverForearmRatio);
        pose.handBoxes[side] = BasicUtils::CreateRect(center, {2 * halfSide, 2 * halfSide});
        pose.forearmLimbs[side] = {elbow.ToPoint(), wrist.ToPoint()};
    }
}

std::shared_ptr<Pose> PickCenterPose(const Poses& poses, int frameWidth) {
    std::shared_ptr<Pose> best;
    double bestDistance = std::numeric_limits<double>::infinity();
    for (const std::shared_ptr<Pose>& pose : poses) {
        // The nose stands in for an unseen chest. If neither is detected, the check below passes
        // over the pose.
        const PoseNode& node = pose->Chest().isDetected ? pose->Chest() : pose->Nose();
        const double distance = std::abs(frameWidth / 2.0 - node.x);
        // The comparison is strict, so of two poses equally far from the middle the earlier one
        // stays.
        if (node.isDetected && distance < bestDistance) {
            best = pose;
            bestDistance = distance;
        }
    }
    return best;
}

std::shared_ptr<Pose> PickClosestPose(const Poses& poses) {
    const auto area = [](const std::shared_ptr<Pose>& pose) {
        return pose->rawBox.value_or(cv::Rect2d()).area();
    };
    // A pose without a raw box counts as area 0, so it can still be picked if there is nothing
    // larger. Of equal areas the first wins.
    const auto largest = std::max_element(
        poses.begin(), poses.end(), [&](const auto& a, const auto& b) { return area(a) < area(b); });
    return largest == poses.end() ? nullptr : *largest;
}

double NodeDistance(const PoseNode& a, const PoseNode& b) {
    return OpenCVUtils::Norm(a.ToPoint() - b.ToPoint());
}

void ScaleNodes(std::span<PoseNode> nodes, float xScale, float yScale) {
    for (PoseNode& node : nodes) {
        node.x = int(std::lrint(float(node.x) * xScale)); // halves to even
        node.y = int(std::lrint(float(node.y) * yScale));
    }
}

cv::Point2d Node2PosPoint(const PoseNode& node) {
    return node.isDetected ? node.ToPoint() : cv::Point2d(-1, -1);
}

} // namespace PoseUtils
