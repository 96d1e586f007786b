#include "engine/camera/ManualControl.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/Random.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"

using virtualplayer::Bone;
using virtualplayer::Side;

class ManualControlTest : public testing::Test {
protected:
    ManualControlTest() { camera.Start(); }

    // The point is one of the camera's own picture, which the window shows mirrored.
    void PointAt(glm::vec2 point) { input.MovePointer((1.0f - point) * glm::vec2(Screen::Current().size())); }

    void Wait(float seconds) {
        for (int frame = 0; frame < int(seconds * 10); ++frame)
            world.Step(0.1f);
    }

    static float Distance(Bone bone, glm::vec2 point, int player = 0) {
        return glm::distance(VirtualPlayers::Current()[player].PointOf(bone), point);
    }

    // Beyond the wrist
    static glm::vec2 HandOf(int player, Side side) {
        const virtualplayer::VirtualPlayer& body = VirtualPlayers::Current()[player];
        return glm::mix(
            body.PointOf(OnSide(side, Bone::LeftForearm)), body.PointOf(OnSide(side, Bone::LeftHand)), 1.3f);
    }

    TestWorld world;
    TestInput input;
    VirtualCamera camera {{64, 36}, PlayerGuide::Pointer};
};

TEST_F(ManualControlTest, AlsoPlaysWhenTheVirtualCameraWasAskedFor) {
    world.services.Get<Cameras>().Choose("virtual");
    EXPECT_EQ(dynamic_cast<VirtualCamera&>(*CameraQuery().current()).guide(), PlayerGuide::Pointer);
}

TEST_F(ManualControlTest, TheHandIsUnderThePointerInEveryWindow) {
    const glm::ivec2 usualSize = Screen::Current().size();
    for (const auto& [window, pointer] : {std::pair(glm::ivec2(320, 180), glm::vec2(96, 126)),
             std::pair(glm::ivec2(320, 480), glm::vec2(96, 276)),
             std::pair(glm::ivec2(640, 180), glm::vec2(256, 126))}) {
        Screen::Current().SetSize(window);
        input.MovePointer(pointer);
        Wait(1.4f);
        EXPECT_LT(Distance(Bone::LeftHand, {0.7f, 0.3f}), 0.02f) << window.x << 'x' << window.y;
    }
    Screen::Current().SetSize(usualSize);
}

TEST_F(ManualControlTest, TheHandSinksWhenThePointerRestsUnlessItIsHeld) {
    const glm::vec2 point(0.6f, 0.3f);
    PointAt(point);
    input.Press(PointerButton::Left);
    Wait(3);
    EXPECT_LT(Distance(Bone::LeftHand, point), 0.02f);
    input.Release(PointerButton::Left);
    Wait(1);
    EXPECT_GT(Distance(Bone::LeftHand, point), 0.2f);
}

TEST_F(ManualControlTest, KeysLeadOtherPartsToThePointer) {
    const glm::vec2 point(0.3f, 0.6f);
    PointAt(point);
    input.Press(Key::F);
    Wait(2);
    EXPECT_LT(Distance(Bone::RightFoot, point), 0.02f);
    input.Release(Key::F);

    input.Press(Key::G);
    Wait(0.2f);
    input.Release(Key::G);
    Wait(3);
    EXPECT_LT(Distance(Bone::Pelvis, point), 0.03f); // and stays there

    PointAt({0.38f, 0.3f});
    input.Press(Key::LeftShift);
    Wait(2);
    EXPECT_LT(Distance(Bone::LeftHand, {0.38f, 0.3f}), 0.02f);
    EXPECT_LT(Distance(Bone::RightHand, {0.22f, 0.3f}), 0.02f);
}

TEST_F(ManualControlTest, AKickIsFinishedAlthoughItsKeyWasOnlyTapped) {
    for (const glm::vec2 point : {glm::vec2(0.25f, 0.5f), glm::vec2(0.7f, 0.6f)}) {
        PointAt(point);
        input.Tap(Key::F);
        float nearest = 1;
        for (int i = 0; i < 20; ++i) {
            Wait(0.1f);
            const Bone foot = point.x < 0.5f ? Bone::RightFoot : Bone::LeftFoot;
            nearest = std::min(nearest, Distance(foot, point));
        }
        EXPECT_LT(nearest, 0.03f) << point.x;
        EXPECT_GT(VirtualPlayers::Current()[0].PointOf(Bone::RightFoot).y, 0.8f); // both are down again
    }
}

TEST_F(ManualControlTest, ATapOnTheKeyIsAWholeSquatHoweverTallThePlayer) {
    VirtualPlayers& players = VirtualPlayers::Current();
    players.Expect(2);
    const auto height = [&](int player) { // from the feet to the nose
        return players[player].PointOf(Bone::LeftFoot).y - players[player].Nose().y;
    };
    const std::array standing {height(0), height(1)};
    ASSERT_GT(standing[1], 1.03f * standing[0]);
    std::array lowest {1.0f, 1.0f};
    input.Tap(Key::C);
    for (int i = 0; i < 20; ++i) {
        Wait(0.1f);
        for (const int player : {0, 1})
            lowest[player] = std::min(lowest[player], height(player) / standing[player]);
    }
    EXPECT_LT(lowest[0], 0.76f);
    EXPECT_NEAR(lowest[0], lowest[1], 0.005f);
    EXPECT_NEAR(height(0), standing[0], 0.01f);
}

TEST_F(ManualControlTest, TheBallChangesHandsWithEachPressAndGoesWithTheGame) {
    std::string hands;
    for (int press = 0; press < 5; ++press) {
        input.Tap(Key::O);
        hands += VirtualPlayers::Current()[0].ballHand() == Side::Left ? 'L' : 'R';
        EXPECT_TRUE(VirtualPlayers::Current()[0].ballHand());
    }
    EXPECT_EQ(hands, "RLRLR");
    camera.Stop();
    camera.Start();
    EXPECT_FALSE(VirtualPlayers::Current()[0].ballHand());
}

// Numbers stand beside two players. The pointer goes from one to the next, and between the others.
TEST_F(ManualControlTest, HandsThatNobodyMovesTouchNothingOnTheirWay) {
    camera.Stop(); // painting would take most of the time
    struct Number {
        int player;
        glm::vec2 place;
    };
    constexpr glm::vec2 shape(16 / 9.0f, 1);
    constexpr float touch = 0.08f; // of the picture's height: from the hand to the middle of a target
    ManualControl control;
    VirtualPlayers& players = VirtualPlayers::Current();
    players.Expect(2);
    input.Press(Key::LeftControl);

    std::vector<Number> numbers;
    for (const int player : {0, 1})
        for (const glm::vec2 way :
            {glm::vec2(0.17f, 0.7f), {-0.17f, 0.7f}, {0.15f, 0.325f}, {-0.15f, 0.325f}})
            numbers.push_back({player, {players.PlaceOf(player) + way.x, way.y}});
    Number last = numbers.front();
    float nearest = 1;
    for (int turn = 0; turn < 60; ++turn) {
        const Number next = numbers[Rng().Below(numbers.size())];
        const glm::vec2 between((last.place.x + next.place.x) / 2, 0.5f);
        const int frames = turn % 10 == 0 ? 50 : 14; // now and then the pointer rests
        for (int frame = 0; frame < frames; ++frame) {
            const float way = glm::smoothstep(0.0f, 1.0f, float(frame) / 10);
            const glm::vec2 point =
                glm::mix(glm::mix(last.place, between, way), glm::mix(between, next.place, way), way);
            PointAt(point);
            world.Step(0.05f);
            const int leader = point.x > 0.5f ? 0 : 1;
            const Side led = players[leader].SideOf(point);
            control.Update(players);
            players.Step(0.05f);
            for (const auto& [player, place] : numbers)
                for (const Side side : virtualplayer::sides)
                    if ((player != leader || side != led) && place != last.place && place != next.place)
                        nearest = std::min(nearest, glm::length((HandOf(player, side) - place) * shape));
        }
        last = next;
    }
    EXPECT_GT(nearest, touch);
}

TEST_F(ManualControlTest, AGameCanNameTheHandThatStaysUpAndReachesEverywhere) {
    VirtualPlayers::Current().playingHand = Side::Left;
    for (const glm::vec2 point : {glm::vec2(0.1f, 0.3f), glm::vec2(0.9f, 0.7f)}) {
        PointAt(point);
        Wait(3);
        EXPECT_LT(Distance(Bone::LeftHand, point), 0.02f) << point.x;
    }
}

TEST_F(ManualControlTest, TheOtherPlayerMirrorsTheOneAtThePointer) {
    VirtualPlayers::Current().Expect(2);
    PointAt({0.15f, 0.3f});
    input.Press(PointerButton::Left);
    Wait(1);
    EXPECT_LT(Distance(Bone::RightHand, {0.15f, 0.3f}, 1), 0.02f);
    EXPECT_LT(Distance(Bone::LeftHand, {0.85f, 0.3f}, 0), 0.02f);

    input.Press(Key::LeftControl);
    Wait(1);
    EXPECT_LT(Distance(Bone::RightHand, {0.15f, 0.3f}, 1), 0.02f);
    EXPECT_GT(Distance(Bone::LeftHand, {0.85f, 0.3f}, 0), 0.2f);
}
