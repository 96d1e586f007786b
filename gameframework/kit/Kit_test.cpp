// What games keep and show of their players.
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/GameObjectControl.h"
#include "gameframework/kit/ValueSmoothDamper.h"
#include "gameframework/kit/hud/HealthController.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/Levelbar.h"
#include "gameframework/kit/hud/LineCountdown.h"
#include "gameframework/kit/hud/PopScore.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/kit/hud/Scoreboard.h"

#include <gmock/gmock.h>

// The tests run in a scene of their own that world steps by hand, so every delay below is a sum of
// given seconds rather than of real time. The camera is there before a test adds anything else.
class Kit : public testing::Test {
protected:
    Kit() { ActiveScene().Add("Camera").Add<Camera>(); }

    TestWorld world;
};

TEST_F(Kit, CelebratesANewRecordOnce) {
    ScoreController& score = Hud::Score().Instantiate();
    world.Step(0);
    const Scoreboard& board = *score.scoreboard;
    const Color usual = board.background->color;
    score.UpdateScore(90);
    score.UpdatePersonalRecord(99.6f);
    // The scores add up to 90 + 10 = 100, which is more than 99.6 and yet no new record: the old
    // one counts as the whole 100 that players see. Only 101 goes beyond it.
    score.UpdateScore(10);
    EXPECT_EQ(board.background->color, usual);
    score.UpdateScore(1);
    EXPECT_EQ(board.background->color, Look::record);
    EXPECT_EQ(board.scoreLabel->text(), "101");

    // Putting the colour back by hand shows whether a further score above the record would
    // celebrate again. It must not, as the record is beaten only once a game.
    board.background->color = usual;
    score.UpdateScore(1);
    EXPECT_EQ(board.background->color, usual);
    world.Step(0.01f);
    world.Step(0.04f);
    // After 0.05 s the label's punch is well under way, so that the next score comes in the middle
    // of it.
    EXPECT_GT(board.scoreLabel->transform().localScale().x, 1.1f);
    score.UpdateScore(1); // while the last punch still swings
    world.Step(1);
    // A punch that starts during another must still end at the usual size. If it took the enlarged
    // scale for its resting one, the label would grow with each quick score.
    EXPECT_NEAR(board.scoreLabel->transform().localScale().x, 1, 0.001);
}

TEST_F(Kit, FloatsScoresUp) {
    ScoreController& score = Hud::Score().Instantiate();
    score.UpdateScore(-3, ScoreController::PopScoreConfig {Hud::FloatingScore(), -3, {1, 1, 0}, {}});
    // The reference is kept to the end of the test, where it turns false once the object has gone.
    const Ref<PopScore> pop = ActiveScene().FindInChildren<PopScore>();
    world.Step(0);
    EXPECT_EQ(pop->scoreLabel->text, "-3");
    EXPECT_EQ(pop->scoreLabel->paint.color, Look::red);
    world.Step(1.9f);
    // The text starts at y = 1 and rises by 0.3 in 2 s. With a cubic easing, 1.9 s leave only 0.05
    // cubed of the way, so it is practically at 1.3.
    EXPECT_NEAR(pop->transform().position().y, 1.3f, 0.01f);
    // This makes 2.1 s in all, just past the end of the movement, which takes the object with it.
    world.Step(0.2f);
    EXPECT_FALSE(pop);
}

TEST_F(Kit, GoesUpAndDownWithTheLevel) {
    LevelController& level = Hud::Level().Instantiate();
    level.maxLevel = 2;
    world.Step(0);
    const Levelbar& bar = *level.levelboard;
    level.UpdateLevelProgress(0.7f);
    EXPECT_FLOAT_EQ(bar.fillImage->fillAmount, 0.7f);
    level.UpdateLevelProgress(0.7f); // the rest is lost
    // Levels count from 0 but are shown from 1, so level 1 reads LV2. The sum of 1.4 gives one
    // level, and its 0.4 isn't carried over.
    EXPECT_EQ(bar.levelLabel->text(), "LV2");
    EXPECT_EQ(bar.fillImage->fillAmount, 1); // while it flashes
    // Progress made during the flash must not get lost: the bar stays full for now, and shows the
    // 0.2 when the flash is over.
    level.UpdateLevelProgress(0.2f);
    for (int i = 0; i < 10; ++i)
        world.Step(0.1f);
    EXPECT_FLOAT_EQ(bar.fillImage->fillAmount, 0.2f);
    EXPECT_EQ(bar.fillImage->color, Look::sun);

    // 0.2 + 0.8 fills level 1 and leads to level 2, which is maxLevel. From there on, more
    // progress changes nothing.
    level.UpdateLevelProgress(0.8f);
    EXPECT_TRUE(level.IsMaxLevel());
    EXPECT_EQ(bar.levelLabel->text(), "MAX");
    level.UpdateLevelProgress(0.5f);
    EXPECT_EQ(level.level, 2);
    // Going down by more levels than there are stops at 0, and takes the progress along.
    level.UpdateLevel(-5);
    EXPECT_EQ(level.level, 0);
    EXPECT_EQ(level.progress, 0);
}

TEST_F(Kit, FillsALevelWithItsShares) {
    LevelController& level = Hud::Level().Instantiate();
    level.maxLevel = 2;
    world.Step(0);
    // Shares such as 1/3 or 1/49 aren't exact as floats, and their sum can end just below 1. The
    // level must still be full after exactly that many shares, not one later.
    for (int shares = 1; shares <= 60; ++shares) {
        level.SetLevel(0, false, false);
        int steps = 0;
        for (; level.level == 0; ++steps)
            level.UpdateLevelProgress(1 / float(shares));
        EXPECT_EQ(steps, shares);
    }
}

TEST_F(Kit, EndsTheGameWithoutHeartsUnlessItHasEnded) {
    // The second round ends the game by other means while the health's own ending is still
    // waiting.
    for (const bool isStoppedBefore : {false, true}) {
        ARGameCore core; // never created: only its state counts
        HealthController& health =
            ActiveScene().Add("Health").Add<HealthController>([&](HealthController& added) {
                // No scene owns the core, so the reference to it is made by hand.
                added.gameCore = Ref<ARGameCore>(&core, CancellationToken());
                for (int i = 0; i < 3; ++i) {
                    SceneObject& heart = ActiveScene().Add("Heart");
                    heart.Add<Animator>().states = {{.clip = {.name = "Heart"}}};
                    heart.SetActive(false);
                    added.hearts.push_back(heart);
                }
            });
        core.state.Set(ARGameCore::GameState::Playing);
        world.Step(0);
        // The hearts appear one after another: the first at once, the third only during the 0.33 s
        // that follow.
        EXPECT_TRUE(health.hearts[0]->IsActive());
        EXPECT_FALSE(health.hearts[2]->IsActive());
        for (int i = 0; i < 3; ++i)
            world.Step(0.11f);
        EXPECT_TRUE(health.hearts[2]->IsActive());

        EXPECT_EQ(health.UpdateHealth(-2), 1);
        // Health stops at 0 instead of going down to -8, and a hit at 0 changes nothing. Nor may
        // that last hit cause a second ending, which the count below would show.
        EXPECT_EQ(health.UpdateHealth(-9), 0);
        EXPECT_EQ(health.UpdateHealth(-1), 0);
        // The ending comes with a delay. The listener is added after 2.9 s, shortly before it is
        // due, and the 1.2 s that follow are enough for it to arrive.
        world.Step(2.9f);
        int endings = 0;
        if (isStoppedBefore)
            core.state.Set(ARGameCore::GameState::Ended);
        core.state.Subscribe(
            health, [&](ARGameCore::GameState state) { endings += state == ARGameCore::GameState::Ending; });
        world.Step(0.2f);
        world.Step(1);
        EXPECT_EQ(endings, isStoppedBefore ? 0 : 1);
        // The core is a local of this round and dies with it, so the health object that refers to
        // it has to go first.
        health.object().DestroyNow();
    }
}

TEST_F(Kit, ShowsATimeByALine) {
    // The line runs from x = 1 to x = 3, and its second point is watched. The last direction is
    // none of the named ones, and must leave the line as it is.
    const struct {
        LineCountdownDirection direction;
        float start, middle, end;
    } cases[] {{LineCountdownDirection::FromStartToEnd, 1, 2, 3},
        {LineCountdownDirection::FromEndToStart, 3, 2, 1}, {LineCountdownDirection(2), 3, 3, 3}};
    for (const auto& [direction, start, middle, end] : cases) {
        SceneObject& object = ActiveScene().Add("Line");
        LineRenderer& line = object.Add<LineRenderer>();
        line.points = {{1, 0, 0}, {3, 0, 0}};
        object.Add<LineCountdown>().direction = direction;
        world.Step(0);
        // The steps of 2.5 s reach the middle and then the end at 5 s. The end is checked twice,
        // since the line must stay there when time goes on.
        for (const float place : {start, middle, end, end}) {
            EXPECT_NEAR(line.points[1].x, place, 1e-5f) << int(direction);
            world.Step(2.5f);
        }
    }
}

TEST_F(Kit, SmoothsValues) {
    ValueSmoothDamper value;
    // With neither a target nor a value, there is nothing to follow, and the value must stay
    // unset.
    value.UpdateIfNeeded();
    EXPECT_FALSE(value.value);
    EXPECT_EQ(value.Update(5), 5);
    const float next = value.Update(10, 0.1f);
    EXPECT_GT(next, 5);
    EXPECT_LT(next, 10);
    // Without a new target the last one, 10, still holds, but in no time the value can't move.
    EXPECT_EQ(value.Update({}, 0), next);
}

TEST_F(Kit, HasASwitchForEveryObjectThatIsThere) {
    SceneObject& first = ActiveScene().Add("First");
    SceneObject& third = ActiveScene().Add("Third");
    Canvas& screen = AddScreen(ActiveScene());
    LineLayout& panel = AddColumn(screen);
    GameObjectControl& control = screen.object().Add<GameObjectControl>([&](GameObjectControl& added) {
        added.toggleTemplate = {
            "Toggle", [](SceneObject& object) -> Toggle& { return AddToggle(object, {.label = "?"}); }};
        added.openButton = AddButton(screen, {.label = "Open"});
        added.closeButton = AddButton(screen, {.label = "Close"});
        added.panel = panel.object();
        // The empty reference in the middle must be skipped, so there are two toggles for three
        // entries, and the second belongs to the third object.
        added.targets = {first, {}, third};
    });
    world.Step(0);
    EXPECT_FALSE(panel.object().IsActive());
    // Hidden only after the start, so the toggles have to show how things are when the panel
    // opens.
    third.SetActive(false);
    control.openButton->Click();
    EXPECT_TRUE(panel.object().IsActive());
    EXPECT_FALSE(control.openButton->object().IsActive());
    const std::vector<Ref<Toggle>> toggles = panel.object().FindAllInChildren<Toggle>();
    ASSERT_EQ(toggles.size(), 2u);
    EXPECT_TRUE(toggles[0]->isOn());
    EXPECT_FALSE(toggles[1]->isOn());
    toggles[1]->Set(true);
    toggles[0]->Set(false);
    EXPECT_TRUE(third.IsActive());
    EXPECT_FALSE(first.IsActive());
}
