/*
 * Runs a minigame's scene frame by frame for tests, with bodies that the test moves by hand. The
 * Run methods and MoveHand go through Step, which feeds the present bodies to the detection at
 * intervals and then steps the world, so a moved body shows with the next pose fed. Load comes
 * first, then Start; Play does both.
 */
#include "games/party/testing/MinigameTest.h"

#include "pose/body/Pose.h"
#include "pose/testing/TestPoses.h"

#include <algorithm>
#include <cmath>
#include <memory>

namespace Bomblin {

using Key = CustomLabel::Key;

constexpr float frameSeconds = 1 / 60.f;

bool IsAboutMissingRecording(const std::string& error) { return error.starts_with("Failed to download"); }

MinigameTest::MinigameTest() : bodies {Standing(-worldWidth / 4), Standing(worldWidth / 4)} {
    PlayWithoutNetwork();
}

MinigameTest::~MinigameTest() {
    for (const std::string& error : world.TakeErrors())
        EXPECT_TRUE(IsAboutMissingRecording(error)) << error;
}

BodyPoints MinigameTest::Standing(float x) {
    constexpr int pixelsPerInch = 10;
    constexpr float unitsPerPixel = 0.0184f / pixelsPerInch;
    constexpr float chestHeight = 1.214f;
    const std::shared_ptr<Pose> pose = StandingPose({0, 0}, pixelsPerInch);
    BodyPoints points;
    // The pose's y grows downwards and is flipped here: 10 pixels up in it are 0.0184 units up in
    // the world.
    for (int node = 0; node < Pose::nodeNumber; ++node)
        points[node] =
            glm::vec2(x, chestHeight) + pose->nodes[node].ToVector2() * glm::vec2(1, -1) * unitsPerPixel;
    return points;
}

void MinigameTest::Load(const Minigame& minigame) {
    SceneObject& scene = world.scenes.root().Add(
        minigame.sceneName(), [&minigame](SceneObject& added) { minigame.BuildScene(added); });
    world.scenes.SetActiveScene(scene);
}

void MinigameTest::Start() {
    // A failed ASSERT leaves just this method; the test that called it goes on.
    ASSERT_TRUE(RunUntil([this] { return core().IsPlaying(); }, 5));
}

void MinigameTest::Play(const Minigame& minigame) {
    Load(minigame);
    Start();
}

void MinigameTest::Step() {
    // With framesPerPose at 2 the second, fourth and sixth frames bring a pose. It is fed before
    // the world steps, so that same frame can use it.
    if (++frame_ % framesPerPose == 0)
        Feed(DetectionOf(bodies));
    world.Step(frameSeconds);
}

void MinigameTest::Run(float seconds) {
    for (long frames = std::lround(seconds / frameSeconds); frames > 0; --frames)
        Step();
}

bool MinigameTest::RunUntil(const std::function<bool()>& condition, float mostSeconds) {
    for (float seconds = 0; seconds < mostSeconds && !condition(); seconds += frameSeconds)
        Step();
    return condition();
}

void MinigameTest::RunToTheEnd() {
    ASSERT_TRUE(world.StepUntil([this] {
        // Called within the condition, so that poses keep coming while StepUntil waits.
        Step();
        return core().state().value() == PartyGameCore::GameState::Ended;
    }));
}

static int WristOf(Key hand) {
    return hand == Key::LeftHand ? Pose::kLeftWristNodeIndex : Pose::kRightWristNodeIndex;
}

// With a forearm that points at the camera, the hand is seen where the wrist is.
void MinigameTest::PutHand(int playerIndex, Key hand, glm::vec2 position) {
    const int elbow = hand == Key::LeftHand ? Pose::kLeftElbowNodeIndex : Pose::kRightElbowNodeIndex;
    BodyPoints& body = bodies[playerIndex].value();
    body[elbow] = body[WristOf(hand)] = position;
}

void MinigameTest::MoveHand(int playerIndex, Key hand, glm::vec2 position, float seconds) {
    const glm::vec2 start = bodies[playerIndex].value()[WristOf(hand)];
    // At least one frame, so 0 seconds still puts the hand there and steps. 0.1 seconds are 6
    // frames, the last of them at position.
    const int frames = std::max(1, int(std::lround(seconds / frameSeconds)));
    for (int frame = 1; frame <= frames; ++frame) {
        PutHand(playerIndex, hand, glm::mix(start, position, float(frame) / float(frames)));
        Step();
    }
}

void MinigameTest::PutNose(int playerIndex, glm::vec2 position) {
    BodyPoints& body = bodies[playerIndex].value();
    const glm::vec2 shift = position - body[Pose::kNoseNodeIndex];
    for (glm::vec2& point : body)
        point += shift;
}

void MinigameTest::Resize(int playerIndex, float factor, float noseHeight) {
    BodyPoints& body = bodies[playerIndex].value();
    const glm::vec2 nose = body[Pose::kNoseNodeIndex];
    // The nose keeps its x and goes to noseHeight; with factor 0.5 the other points end half as
    // far from it.
    for (glm::vec2& point : body)
        point = glm::vec2(nose.x, noseHeight) + factor * (point - nose);
}

} // namespace Bomblin
