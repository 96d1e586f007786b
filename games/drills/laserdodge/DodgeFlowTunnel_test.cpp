/*
 * Plays the whole drill with made-up bodies, and checks its progress bar and its plane mathematics
 * on their own. The fixture builds the drill without beginning it, so that a test can change the
 * tunnel's settings before it calls Begin. A pass waits until the laser shows, then puts two nodes
 * on its free side; what it was worth is the rise in score.
 */
#include "games/drills/laserdodge/DodgeFlowTunnel.h"

#include "engine/testing/TestInput.h"
#include "engine/ui/Elements.h"
#include "foundation/session/Session.h"
#include "foundation/session/SessionController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/laserdodge/LaserDodge.h"
#include "games/drills/laserdodge/LaserDodgeLevelProgressBar.h"
#include "games/drills/testing/TestDrill.h"

namespace LaserDodge {

struct Tunnel : TestDrill {
    Tunnel() { Build(LaserDodgeDrill()); }

    void WaitForLaser() {
        StepUntil([&] { return tunnel().laserBeam->IsActiveInScene(); });
    }

    // A body of two nodes, so far within the blocked side. Returns what it was worth.
    int Stand(float firstDepth, float secondDepth) {
        // Depth runs along the laser's own y axis, whose positive side is the blocked one.
        const Transform& laser = tunnel().laserBeam->transform();
        const auto pose = std::make_shared<Pose>();
        for (const auto& [index, depth] : {std::pair(0u, firstDepth), std::pair(1u, secondDepth)}) {
            const glm::vec3 place = laser.ToWorld({0, depth, 0});
            // There are 72 pixels to a world unit, and height 0 is at pixel row 144: the place
            // (0.5, 1) becomes the pixel (164, 72).
            pose->nodes[index] = {
                .x = int(128 + 72 * place.x), .y = int(144 - 72 * place.y), .isDetected = true};
        }
        const int before = score();
        Detect(pose);
        return score() - before;
    }

    int Pass() {
        WaitForLaser();
        return Stand(-0.5f, -0.05f);
    }

    static DodgeFlowTunnel& tunnel() { return *Find<DodgeFlowTunnel>(); }
};

TEST_F(Tunnel, LetsOnlyTheWholeBodyPassAndRewardsSpeed) {
    Begin();
    EXPECT_EQ(Stand(-9, -9), 0); // no plane has arrived
    WaitForLaser();
    EXPECT_EQ(Stand(-0.5f, 0.05f), 0);
    EXPECT_EQ(Pass(), 1);
    const int clock = Find<TimeController>()->remainingTime();
    // This is still within the 1.5 seconds between levels, in which the clock stands still. The
    // level has changed by then, from 0 up by maxLevelUp.
    Step(1.45f);
    EXPECT_EQ(Find<TimeController>()->remainingTime(), clock);
    EXPECT_EQ(tunnel().currentLevel(), 3);

    // Uses up some of the level's time, so that passing all of it is worth one level and not
    // three.
    Step(3);
    // Level 3 has four planes, and the first is worth CalcScore(3, 1) = 1 + 3 * 4 / 2 = 7.
    for (const int points : {7, 8, 9, 10})
        EXPECT_EQ(Pass(), points);
    Step(1);
    EXPECT_EQ(tunnel().currentLevel(), 4);
    EXPECT_EQ(tunnel().levelProgressBar->barUnits().size(), 5u);
    // What is left of the idle time, then 5 + 4 * 0.5 = 7 seconds for level 4, then about 0.15 of
    // 1.5 seconds until the level number falls.
    EXPECT_NEAR(StepUntil([] { return tunnel().currentLevel() == 3; }), 0.5f + 7 + 0.25f, 0.2f);
}

TEST_F(Tunnel, HasOneEndlessLevelInItsLastSeconds) {
    // As long as infiniteModeDuration, so the endless level is the whole game. It stays at level
    // 0, where the nth plane is worth n.
    tunnel().gameDuration = 5;
    Begin();
    core->session = core->sessionController->CreateSession(*core->activity);
    for (int plane = 1; plane <= 6; ++plane)
        EXPECT_EQ(Pass(), plane);
    StepUntil([&] { return !IsPlaying(); });
    // The 5 seconds of play and the ending delay of 1.
    EXPECT_NEAR(Now().gameSeconds(), 6, 0.2);
    EXPECT_EQ(core->session->score, 1 + 2 + 3 + 4 + 5 + 6);
}

TEST_F(Tunnel, EndsWhenTheClockRunsOutBetweenLevels) {
    tunnel().gameDuration = 1;
    tunnel().infiniteModeDuration = 0;
    tunnel().idleTimerFreeze = false;
    Begin();
    TestInput().Tap(Key::Up); // with all of its time left
    // The clock runs out after 1 second, but the end comes after the idle time of 1.5 and the
    // ending delay of 1.
    EXPECT_NEAR(StepUntil([&] { return !IsPlaying(); }), 2.5f, 0.2f);
    EXPECT_EQ(tunnel().currentLevel(), 3);
}

TEST(LevelProgressBar, IsColouredAsAWholeUnlessItsSceneKeepsTheBackground) {
    TestWorld world;
    auto& bar = LaserDodgeLevelProgressBar::AddTo(AddScreen(ActiveScene()).object(), Center({}, {1, 1}));
    bar.LevelChanged(1);
    for (const Color& color : {Look::magenta, Look::lime}) {
        // One ring exists already and is recoloured; the second is made by the LevelChanged below,
        // and must take the remembered colour.
        bar.SetColor(color);
        bar.LevelChanged(2);
        EXPECT_EQ(bar.background()->color, Look::magenta);
        for (const auto& unit : bar.barUnits())
            EXPECT_EQ(unit->filled->color, color);
        bar.colorsBackground = false;
    }
}

TEST(PlaneGeometry, TurnsEachPlaneAwayFromTheLastAndCutsThePicture) {
    TestWorld world;
    PlaneAngles angles;
    float last = angles.Next(0.25f, 1).angle;
    for (int i = 0; i < 300; ++i) {
        const float angle = angles.Next(0.25f, 1).angle;
        // Angles at least a quarter turn apart, either way round, differ by 0.25 to 0.75.
        EXPECT_NEAR(std::abs(angle - last), 0.5f, 0.251f);
        last = angle;
    }
    // The line is x + y = 3, which cuts the upper edge at x = 1 and the right one at y = 1.
    const std::vector<glm::vec2> corner = BlockedPolygon({{1, 1}, -3}, {{-2, 0}, {2, 2}});
    EXPECT_EQ(corner, (std::vector<glm::vec2> {{1, 2}, {2, 2}, {2, 1}}));
}

} // namespace LaserDodge
