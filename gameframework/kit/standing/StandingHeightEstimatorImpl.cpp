/*
 * Estimates from many poses where the floor is and how tall a player stands, and gives both as a
 * rectangle in world units. Follow links it to a source of poses and to the video frame by which
 * pixels are converted, so it has to come before an estimate. Each pose passes through
 * AccumulateStandingMetrics, which drops unusable ones and adds the rest to a random sample.
 * GetPlayerStandingRect works out the estimate anew from that sample at each call, and its first
 * success raises didCalculateStandingHeight.
 */
#include "gameframework/kit/standing/StandingHeightEstimatorImpl.h"

#include "engine/core/World.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "pose/body/PoseDetection.h"

#include <fmt/format.h>

namespace Helper {

constexpr float standingPoseMinTop = 0.5f;                // share of the frame that the head must be above
constexpr float standingPoseMinPhyHeight = 1.75f;         // metres
constexpr float standingPoseMinPhyHeightKneesOnly = 0.8f; // metres
constexpr float ankleToGroundDisInInch = 5;
constexpr float inchesPerMeter = 39.37008f;
constexpr float groundPlaneHeight = 0.02f;

std::string StandingMetric::ToString() const {
    return fmt::format("bottom: {}\theight:{}\tpixelsPerMeter:{}", bottom, height, pixelsPerMeter);
}

void StandingHeightEstimatorImpl::OnStart() {
    const Ref<ARGameCore> core = World::Current().scenes.root().FindInChildren<ARGameCore>();
    // A source that was given to Follow before the start is kept, and the core is then not
    // followed.
    if (!videoFrameTransform_ && core)
        Follow(core->didCapturePose, *core->videoFrameTransform);
    if (!videoFrameTransform_) {
        Log(LogLevel::Error,
            "No ARGameCore or PartyGameCore found, StandingHeightEstimatorImpl will not be able to get "
            "poses");
    } else if (drawGroundAndStandingBox) {
        DrawStandingRect();
        CallEvery(1, [this] { DrawStandingRect(); });
    }
}

void StandingHeightEstimatorImpl::Follow(
    Event<PoseDetection>& didCapturePose, UIRectangle& videoFrameTransform) {
    videoFrameTransform_ = videoFrameTransform;
    didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePoseDetection(detection); });
}

void StandingHeightEstimatorImpl::HandlePoseDetection(const PoseDetection& detection) {
    AccumulateStandingMetrics(detection);
    // The ratio of 0 only makes the rectangle 0 wide, and the result is dropped here.
    if (!calculatedFirstStandingHeight_)
        GetPlayerStandingRect(0); // which tells of the first estimate
}

void StandingHeightEstimatorImpl::AccumulateStandingMetrics(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(poseIndex);
    if (!player)
        return;
    frameSize_ = detection.frameSize;
    const Pose& pose = *player->pose;
    std::optional<int> referenceRow;
    // Rows count from the top, so the smallest one belongs to the joint that is higher in the
    // picture.
    for (const PoseNode* node : useKneeInsteadOfAnkle ? pose.KneeList() : pose.AnkleList())
        if (node->isDetected)
            referenceRow = std::min(node->y, referenceRow.value_or(node->y));
    if (!pose.Nose().isDetected || !referenceRow || !pose.rawBox)
        return;

    const float pixelsPerInch = float(pose.pixelsPerInch);
    // From here on, heights count up from the lower edge: in a frame 144 high, a box that begins
    // at row 40 has its top at 104.
    const float top = float(frameSize_.y - pose.rawBox->y);
    // The floor lies 5 inches below the joint: from row 120, at 1.32 pixels to an inch, it is at
    // row 126.6, which makes the bottom 17.4. A floor below the picture counts as 0.
    const float floorRow = float(std::max(0, *referenceRow)) + ankleToGroundDisInInch * pixelsPerInch;
    const float bottom = std::max(0.f, frameSize_.y - floorRow);
    if (top > frameSize_.y * standingPoseMinTop && bottom <= top)
        standingMetrics_.Add({bottom, top - bottom, pixelsPerInch * inchesPerMeter});
}

static void SortBy(std::vector<StandingMetric>& samples, float StandingMetric::*field) {
    std::stable_sort(
        samples.begin(), samples.end(), [field](const StandingMetric& one, const StandingMetric& other) {
            return one.*field < other.*field;
        });
}

std::optional<Rect> StandingHeightEstimatorImpl::GetPlayerStandingRect(float widthToHeightAspectRatio) {
    std::vector<StandingMetric> samples = standingMetrics_.GetSamples();
    // Two are the least that work, since halving a single sample below would leave none to index.
    if (int(samples.size()) < std::max(2, minimumSamplesForEstimate))
        return {};
    float pixelsPerMeter = 0;
    for (const StandingMetric& sample : samples)
        pixelsPerMeter += sample.pixelsPerMeter / float(samples.size());

    SortBy(samples, &StandingMetric::bottom);
    // Only the half with the lowest floors stays, and its middle one gives the floor: of 20
    // samples 10 stay, and the one at index 5 is taken.
    samples.resize(samples.size() / 2);
    const float floorPixels = samples[samples.size() / 2].bottom;
    SortBy(samples, &StandingMetric::height);
    const float leastMeters =
        useKneeInsteadOfAnkle ? standingPoseMinPhyHeightKneesOnly : standingPoseMinPhyHeight;
    // Taken from the same half, near its tall end: index 8 of 10. It is never less than the least
    // height in metres, which at 52 pixels to a metre and 1.75 metres is 91 pixels.
    const float heightPixels =
        std::max(pixelsPerMeter * leastMeters, samples[8 * samples.size() / 10].height);

    const float height =
        CoordinateConverter::YScaleToWorldSpaceScale(*videoFrameTransform_, heightPixels, frameSize_);
    const float floor =
        CoordinateConverter::YPositionToWorldSpace(*videoFrameTransform_, floorPixels, frameSize_);
    const float width = height * widthToHeightAspectRatio;
    if (!calculatedFirstStandingHeight_) {
        // Set before the event, so that a listener who asks for the rectangle at once does not
        // raise it again.
        calculatedFirstStandingHeight_ = true;
        didCalculateStandingHeight.Raise(poseIndex);
    }
    return Rect::FromSize({-width / 2, floor}, {width, height});
}

void StandingHeightEstimatorImpl::DrawStandingRect() {
    const std::optional<Rect> standing = GetPlayerStandingRect(defaultWidthToHeightAspectRatio);
    std::optional<Rect> ground;
    // The plane's middle is half its height below the floor, so its upper edge is the floor
    // itself.
    if (standing)
        ground = Rect::FromCenter({0, standing->min.y - groundPlaneHeight / 2},
            {videoFrameTransform_->size().x, groundPlaneHeight});
    DrawBox(groundPlaneInstance_, ground);
    DrawBox(standingRectInstance_, standing);
}

void StandingHeightEstimatorImpl::DrawBox(Ref<SceneObject>& box, const std::optional<Rect>& area) {
    // Made at the first call and reused after that; without an area it is hidden and keeps its
    // last place.
    if (!box) {
        box = object().Add("Box");
        box->Add<ShapeRenderer>().look.color = Look::lime.WithAlpha(0.4f);
    }
    box->SetActive(area.has_value());
    if (!area)
        return;
    box->transform().SetPosition({area->center(), 0});
    box->transform().SetLocalScale({area->size(), 1});
}

} // namespace Helper
