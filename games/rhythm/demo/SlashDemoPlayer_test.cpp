/*
 * Swings one arm of the virtual player to and fro, and checks that the body doesn't drift away
 * from its place.
 */
#include "games/rhythm/demo/SlashDemoPlayer.h"

#include "engine/camera/VirtualPlayers.h"
#include "engine/camera/virtualplayer/Skeleton.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Rhythm {

namespace {

TEST(SlashDemoPlayer, StaysInItsPlaceHoweverOftenOneHandSwings) {
    TestWorld world;
    VirtualPlayers& players = VirtualPlayers::Current();
    players[0].ComeNearer(SlashDemoPlayer::stepsNearer);
    // Forty swings of 15 frames, half a second each, go by turns to either side. The check follows
    // each swing, so a small drift that adds up is caught.
    for (int swing = 0; swing < 40; ++swing) {
        for (int frame = 0; frame < 15; ++frame) {
            const glm::vec2 direction(swing % 2 == 0 ? -1.3f : 1.3f, 0);
            players[0].Reach(
                virtualplayer::Side::Left, SlashDemoPlayer::SwingPoint(virtualplayer::Side::Left, direction));
            players.Step(1 / 30.0f);
        }
        EXPECT_NEAR(players[0].PointOf(virtualplayer::Bone::Pelvis).x, players.PlaceOf(0), 0.08f) << swing;
    }
}

} // namespace

} // namespace Rhythm
