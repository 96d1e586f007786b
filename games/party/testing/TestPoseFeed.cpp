/*
 * Gives the pose detection made-up bodies in place of those from a camera. PointsOfDrawnPlayer
 * turns the key points of a drawn player into places in the world, DetectionOf turns such places
 * into poses in pixels, and Feed raises the result on the detection managers. PlayWithoutNetwork
 * puts in a camera that moves the drawn players but shows blank pictures. It needs a current
 * World, as do Feed and StepWithDrawnPoses.
 */
#include "games/party/testing/TestPoseFeed.h"

#include "engine/camera/CameraDevice.h"
#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/render/Image.h"
#include "foundation/settings/GameDataStore.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseNode.h"
#include "pose/body/PoseUtils.h"

#include <cmath>
#include <memory>

namespace Bomblin {

constexpr glm::vec2 frameSize(256, 144);

namespace {

// Lets the drawn players move, but paints none of them: that would take most of a test's time.
class BlankCamera : public CameraDevice {
public:
    // Stops here because a virtual call from the base destructor would no longer reach this
    // class's Close.
    ~BlankCamera() override { Stop(); }
    std::string name() const override { return "Blank camera"; }

protected:
    void Open() override {
        VirtualPlayers::Current().Expect(playerCount);
        frames_ = Lifetime();
        lastSeconds_ = Now().realSeconds();
        hasShownPicture_ = false;
        World::Current().frameBeginning.Subscribe(frames_, [this] { OnFrame(); });
        mailbox()->Report(CameraState::Running);
    }

    void Close() override { frames_.End(); }

private:
    void OnFrame() {
        const auto seconds = float(Now().realSeconds() - lastSeconds_);
        lastSeconds_ = Now().realSeconds();
        if (seconds > 0)
            VirtualPlayers::Current().Step(seconds);

        // The first picture comes at once, later ones in frames whose number divides by 8. The
        // players move in the frames between as well.
        if (hasShownPicture_ && Now().frameNumber() % framesBetweenPictures != 0)
            return;
        hasShownPicture_ = true;
        const auto blank = std::make_shared<Image>(glm::ivec2(32, 18));
        mailbox()->Deliver(std::make_shared<const CameraPicture>(
            blank->size(), blank->bytes(), CameraPicture::Clock::now(), blank));
    }

    static constexpr int framesBetweenPictures = 8;

    Lifetime frames_;
    double lastSeconds_ = 0;
    bool hasShownPicture_ = false;
};

} // namespace

// The detectors see a mirror image, and so swap left and right.
BodyPoints PointsOfDrawnPlayer(int playerIndex) {
    constexpr std::array<int, Pose::nodeNumber> keyPointOfNode {
        0, 0, 5, 7, 9, 6, 8, 10, 11, 13, 15, 12, 14, 16, 1, 2, 3, 4};
    const std::array<glm::vec2, 17> keyPoints = VirtualPlayers::Current()[playerIndex].KeyPoints();
    BodyPoints points;
    for (int node = 0; node < Pose::nodeNumber; ++node) {
        const glm::vec2 share = keyPoints[keyPointOfNode[node]];
        // Shares run from the top of the picture down: x is mirrored, so 0 becomes half the
        // world's width to the right, and y is turned over, so 0 becomes worldHeight.
        points[node] = {(0.5f - share.x) * worldWidth, (1 - share.y) * worldHeight};
    }
    // The chest has no key point of its own, so what the table put there is replaced.
    points[Pose::kChestNodeIndex] =
        (points[Pose::kLeftShoulderNodeIndex] + points[Pose::kRightShoulderNodeIndex]) / 2.f;
    return points;
}

static std::shared_ptr<Pose> PoseOf(const BodyPoints& points) {
    constexpr float scale = frameSize.y / worldHeight;
    const auto pose = std::make_shared<Pose>();
    for (int index = 0; index < Pose::nodeNumber; ++index) {
        PoseNode& node = pose->nodes[index];
        // Back to pixels, with one scale for both axes: the world's (0, 0) is (128, 144), the
        // middle of the lower edge.
        node.x = int(std::lround(frameSize.x / 2 + points[index].x * scale));
        node.y = int(std::lround(frameSize.y - points[index].y * scale));
        node.confidence = 1;
        node.isDetected = true;
    }
    PoseUtils::PopulatePose(*pose);
    return pose;
}

PoseDetection DetectionOf(const std::array<std::optional<BodyPoints>, playerCount>& bodies) {
    PoseDetection detection {.frameSize = frameSize};
    // One entry for each player, so a missing body leaves its own entry empty and the other keeps
    // its index.
    detection.playerPoseByPlayerIndex.resize(playerCount);
    for (const int index : bothPlayers)
        if (bodies[index])
            detection.playerPoseByPlayerIndex[index] = {PoseOf(*bodies[index]), Now().realSeconds(), index};
    return detection;
}

void PlayWithoutNetwork() {
    GameDataStore& settings = GameDataStore::instance();
    settings.enableCvDetection = false;
    settings.enableSceneRecorder = false;
    settings.enableThumbnailCapturer = false;
    World::Current().services.Get<Cameras>().Replace({std::make_shared<BlankCamera>()});
}

void Feed(const PoseDetection& detection) {
    for (const auto& manager : World::Current().scenes.root().FindAllInChildren<CvDetectionManager>())
        manager->capturePoseDetection.Raise(detection);
}

void StepWithDrawnPoses() {
    // Until both players are drawn, the world steps without a pose.
    if (VirtualPlayers::Current().count() == playerCount)
        Feed(DetectionOf({PointsOfDrawnPlayer(0), PointsOfDrawnPlayer(1)}));
    World::Current().Step(1 / 30.f);
}

} // namespace Bomblin
