/*
 * Checks how scores are written and colored, where their changes float up and how the health bar
 * shows lives. The tests on floating texts build a pill with AddScorePill, change a score that
 * they share with the controller, pass it to UpdateScore and step the world before they look at
 * the labels. The heights they expect include the 0.25 that a text starts above its place.
 */
#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/hud/Scoreboard.h"
#include "games/party/scores/HealthBarController.h"
#include "games/party/scores/JambooPartyScoreController.h"
#include "games/party/scores/JambooScoreChange.h"
#include "games/party/scores/LivesScore.h"
#include "games/party/scores/MoneyScore.h"
#include "games/party/scores/PartyHud.h"
#include "games/party/scores/PointsScore.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <vector>

namespace Bomblin {

TEST(PartyScores, AreWrittenAndColoredByTheirKind) {
    MoneyScore money(1, true);
    money.UpdateValueByDelta(-3);
    EXPECT_EQ(money.stringValue(), "-$3");
    EXPECT_EQ(money.GetColorForScoreChanged(), (Color {1, 0, 0, 1}));
    money.UpdateValueByDelta(5);
    money.SetValue(40);
    EXPECT_EQ(money.stringValue(), "$40");
    EXPECT_EQ(money.GetDisplayStringForChanged(), "$5");
    EXPECT_EQ(money.GetColorForScoreChanged(), Color::Bytes(217, 17, 245));
    // A change of 0 takes the place of the 5, so nothing is left to show.
    money.UpdateValueByDelta(0);
    EXPECT_FALSE(money.GetDisplayStringForChanged() || money.GetColorForScoreChanged());
    EXPECT_EQ(LivesScore(0, true, 0).fraction(), 0);
}

TEST(PartyScores, FloatUpOnlyForChangesWithAPlace) {
    TestWorld world;
    ActiveScene().Add("Camera").Add<Camera>();
    JambooPartyScoreController& controller = AddScorePill(ActiveScene(), 0);
    const auto score = std::make_shared<PointsScore>(0, true);
    for (const int delta : {5, 0, -2}) {
        score->UpdateValueByDelta(delta);
        controller.UpdateScore(score, glm::vec2(1, 1));
    }
    // The last change is still -2, but without a place it adds no third text.
    controller.UpdateScore(score);
    world.Step(1);

    EXPECT_EQ(controller.scoreboard->scoreLabel->text(), "3");
    std::vector<std::string> floating;
    for (const Ref<TextRenderer>& label : ActiveScene().FindAllInChildren<TextRenderer>())
        floating.push_back(label->text);
    EXPECT_THAT(floating, testing::ElementsAre("5", "-2"));
    world.Step(1.1f);
    EXPECT_FALSE(ActiveScene().FindInChildren<JambooScoreChange>());
}

TEST(PartyScores, FloatUpOneBelowTheOther) {
    TestWorld world;
    JambooPartyScoreController& controller = AddScorePill(ActiveScene(), 0);
    const auto score = std::make_shared<PointsScore>(0, true);
    const auto change = [&](int delta, glm::vec2 position) {
        score->UpdateValueByDelta(delta);
        controller.UpdateScore(score, position);
    };
    change(10, {-0.8f, 1});
    world.Step(0.5f);
    // The first text started at 1.25. This one would start at 1.3 and goes down by 0.21 until it
    // is clear, to 0.88; the next goes from 1.35 to 0.51, below both.
    change(-20, {-0.7f, 1.05f});
    change(10, {-0.8f, 1.1f});
    // Far to the side of the others, so it stays at 1.25.
    change(5, {0.8f, 1});
    world.Step(0.5f);

    std::vector<float> heights;
    for (const Ref<TextRenderer>& label : ActiveScene().FindAllInChildren<TextRenderer>())
        heights.push_back(label->transform().position().y);
    ASSERT_EQ(heights.size(), 4u);
    EXPECT_GT(heights[0], heights[1] + 0.2f);
    EXPECT_GT(heights[1], heights[2] + 0.2f);
    EXPECT_GT(heights[3], heights[1]);
}

TEST(PartyScores, FloatUpClearOfOneThatHasRisen) {
    TestWorld world;
    JambooPartyScoreController& controller = AddScorePill(ActiveScene(), 0);
    const auto score = std::make_shared<PointsScore>(0, true);
    // The first starts at 1.05, the second would at 1.27. That is more than 0.2 above the first's
    // start, so it counts as taken only because the first has risen.
    for (const auto& [delta, y] : {std::pair(-20, 0.8f), {4, 1.02f}}) {
        score->UpdateValueByDelta(delta);
        controller.UpdateScore(score, glm::vec2(-0.8f, y));
        world.Step(0.5f);
    }
    const auto labels = ActiveScene().FindAllInChildren<TextRenderer>();
    EXPECT_GT(labels[0]->transform().position().y, labels[1]->transform().position().y + 0.2f);
}

TEST(PartyScores, FloatUpToBelowTheHealthBar) {
    TestWorld world;
    JambooPartyScoreController& controller = AddScorePill(ActiveScene(), 0);
    AddHealthBar(controller, 0);
    const auto lives = std::make_shared<LivesScore>(0, true, 5);
    lives->UpdateValueByDelta(-1);
    controller.UpdateScore(lives, glm::vec2(-0.9f, 1.4f));
    // Asked for 1.65, the text starts at 1.2 as the bar has shortened scoreReach to 0.5, and rises
    // by 0.3 to 1.5. Without the bar it would start at 1.56.
    world.Step(1.9f);
    EXPECT_LT(ActiveScene().FindInChildren<TextRenderer>()->transform().position().y, 1.55f);
}

TEST(PartyScores, ColorTheHealthBarByWhatIsLeft) {
    TestWorld world;
    HealthBarController& bar = AddHealthBar(AddScorePill(ActiveScene(), 1), 1);
    LivesScore lives(1, true, 5);
    // Shares of 0.6, 0.4, 0.2 and, cut off from below, 0: a share right at a limit belongs to the
    // stage of that limit.
    for (const auto& [left, color] :
        {std::pair(3, white), {2, Look::levels[2]}, {1, Look::red}, {-1, Look::red}}) {
        lives.SetValue(left);
        bar.UpdateProgress(lives);
        EXPECT_EQ(bar.progressBar->color, color) << left;
    }
    EXPECT_EQ(bar.progressBar->fillAmount, 0);

    bar.colorStages.clear();
    bar.UpdateProgress01(1);
    // Without stages an update logs one error.
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

} // namespace Bomblin
