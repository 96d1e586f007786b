#include "engine/camera/virtualplayer/VirtualPlayer.h"

#include "engine/camera/virtualplayer/Room.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <map>

using namespace virtualplayer;

static constexpr std::size_t nose = 0, wrists = 9, ankles = 15;

static void Wait(VirtualPlayer& player, float seconds) {
    for (int frame = 0; frame < int(seconds * 30); ++frame)
        player.Step(1 / 30.0f);
}

TEST(VirtualPlayer, SkinAndClothesHaveNoHoles) {
    for (const BodyShape& shape : {woman, man}) {
        const Body body(shape);
        std::map<std::pair<int, int>, int> open; // edges that no neighbour shares
        for (const auto& corners : body.triangles)
            for (std::size_t i = 0; i < 3; ++i) {
                const int from = corners[i], to = corners[(i + 1) % 3];
                open[std::minmax(from, to)] += from < to ? 1 : -1;
            }
        EXPECT_TRUE(std::all_of(open.begin(), open.end(), [](const auto& edge) { return edge.second == 0; }));
    }
}

TEST(VirtualPlayer, ReachesEveryPointFromWhereverItIs) {
    VirtualPlayer player(looks[1]);
    for (int i = 0; i < 30; ++i) {
        const Side hand = Side(i % 2);
        const glm::vec2 point(
            0.1f + 0.8f * float((i * 37) % 60) / 60, 0.15f + 0.6f * float((i * 23) % 60) / 60);
        player.Lower(Side(1 - i % 2));
        player.Reach(hand, point);
        Wait(player, 4);
        EXPECT_LT(glm::distance(player.KeyPoints()[wrists + std::size_t(hand)], point), 0.02f) << i;
    }
}

TEST(VirtualPlayer, JumpsWithBothFeetAndLandsWhereItStood) {
    VirtualPlayer player(looks[0]);
    const float floor = player.KeyPoints()[ankles].y;
    float highest = floor;
    player.Jump();
    for (int frame = 0; frame < 45; ++frame) {
        player.Step(1 / 30.0f);
        highest = std::min(highest, std::max(player.KeyPoints()[ankles].y, player.KeyPoints()[ankles + 1].y));
    }
    EXPECT_LT(highest, floor - 0.08f);
    EXPECT_NEAR(player.KeyPoints()[ankles].y, floor, 0.002f);
}

TEST(VirtualPlayer, KeepsItsFeetStillWhileTheBodyWorks) {
    VirtualPlayer player(looks[0]);
    const auto before = player.KeyPoints();
    player.Squat(1);
    player.Reach(Side::Right, {0.45f, 0.5f});
    Wait(player, 2);
    const auto after = player.KeyPoints();
    for (const std::size_t ankle : {ankles, ankles + 1})
        EXPECT_LT(glm::distance(before[ankle], after[ankle]), 0.002f);
    EXPECT_GT(after[nose].y, before[nose].y + 0.1f);
}

TEST(VirtualPlayer, KeepsAFoldedHandUpWhenItBendsDownButNotBeforeItsFace) {
    VirtualPlayer player(looks[0]);
    player.FoldHands();
    Wait(player, 2);
    const float before = player.KeyPoints()[wrists + 1].y;
    player.Reach(Side::Left, {0.6f, 0.65f});
    Wait(player, 2);
    EXPECT_LT(player.KeyPoints()[wrists + 1].y, before + 0.02f);
    player.Reach(Side::Left, {0.7f, 0.9f});
    Wait(player, 2);
    EXPECT_GT(player.KeyPoints()[wrists + 1].y, player.KeyPoints()[nose].y + 0.05f);
}

TEST(VirtualPlayer, BouncesABallBetweenHandAndFloor) {
    VirtualPlayer player(looks[1]);
    player.Dribble(Side::Left);
    Wait(player, 2);
    float lowest = 9, highest = 0, nearestHand = 9;
    for (int frame = 0; frame < 60; ++frame) {
        player.Step(1 / 60.0f);
        const glm::vec3 ball = player.figure().ball->center;
        lowest = std::min(lowest, ball.y);
        highest = std::max(highest, ball.y);
        nearestHand =
            std::min(nearestHand, glm::distance(ball, player.figure().skeleton.Joint(Bone::LeftHand)));
    }
    EXPECT_NEAR(lowest, Ball::radius, 0.05f);
    EXPECT_GT(highest, 0.8f);
    EXPECT_LT(nearestHand, 0.28f); // from the wrist to the middle of the ball
    player.StopDribbling();
    EXPECT_FALSE(player.figure().ball);
}

TEST(VirtualPlayer, IsDrawnWhereItsKeyPointsAre) {
    const Image room = PaintRoom({}, {320, 180});
    VirtualPlayer player(looks[0]);
    player.Reach(Side::Left, {0.65f, 0.3f});
    Wait(player, 2);
    Image picture = room;
    FigurePainter().Draw(picture, {}, player.figure());

    const auto change = [&](glm::vec2 point) {
        const glm::ivec2 pixel(point * glm::vec2(picture.size()));
        const glm::ivec4 difference =
            glm::ivec4(picture.Pixel(pixel.x, pixel.y)) - glm::ivec4(room.Pixel(pixel.x, pixel.y));
        return std::abs(difference.r) + std::abs(difference.b);
    };
    for (const glm::vec2 point : player.KeyPoints())
        EXPECT_GT(change(point), 20);
    EXPECT_EQ(change({0.65f, 0.6f}), 0); // beside the figure
}
