/*
 * Checks the properties an activity reports, its requests for pictures, and how the mapper finds
 * activities. Each test begins with its own TestWorld. In the picture test, steps of zero pass a
 * frame without passing time, which keeps the two-frame delay apart from the cooldown.
 */
#include "foundation/catalogue/ActivityBase.h"

#include "engine/testing/TestWorld.h"
#include "foundation/catalogue/GameIdMapper.h"
#include "foundation/session/PointSources.h"
#include "foundation/settings/PlayerPrefsStore.h"

TEST(ActivityBase, ReportsThePreferredNumberOfPlayers) {
    TestWorld world;
    ActivityBase moles;
    moles.id = GameId::WhackAMole;
    moles.name = "Moles";
    EXPECT_EQ(WriteJson(moles.analyticsProperties()),
        R"({"original_game_id":"whackAMole","game_id":"whackAMole","game_name":"Moles"})");
    PlayerPrefsStore::SetFlexiblePlayerSettings({{GameId::WhackAMole, 2}});
    EXPECT_EQ(WriteJson(moles.analyticsProperties()),
        R"({"original_game_id":"whackAMole","game_id":"whackAMole2P","game_name":"Moles","num_of_players":2})");
}

TEST(ActivityBase, AsksForAPictureWhenThePlayerScores) {
    TestWorld world;
    ActivityBase activity;
    int pictures = 0;
    activity.doThumbnailCapture.Subscribe(world.lifetime(), [&] { ++pictures; });
    ScoreSource& score = ActiveScene().Add("Score").Add<ScoreSource>();
    HealthSource& health = ActiveScene().Add("Health").Add<HealthSource>();
    // Setup copies this mask, so it has to be set before the call.
    activity.thumbnailCaptureTiming = ActivityBase::NegativeScore | ActivityBase::GainHealth;
    activity.SetupThumbnailCaptureTiming();

    score.onScoreUpdated.Publish(10); // not asked for, but others must wait now
    world.Step(1);
    // Only 1 of the 5 seconds of cooldown has passed, so this change is dropped although its kind
    // is asked for.
    score.onScoreUpdated.Publish(-10);
    world.Step(1);
    world.Step(1);
    EXPECT_EQ(pictures, 0);

    // With the three seconds above this makes 5, the default cooldown.
    world.Step(2);
    score.onScoreUpdated.Publish(-10);
    // The first of the two frames; the picture is due on the second.
    world.Step(0);
    EXPECT_EQ(pictures, 0);
    world.Step(0);
    EXPECT_EQ(pictures, 1);

    // Health has its own cooldown, so the score's does not hold this back. Its source is destroyed
    // before the two frames are over, and the request goes with it.
    health.onHealthUpdated.Publish(1);
    health.object().Destroy();
    world.Step(0);
    world.Step(0);
    EXPECT_EQ(pictures, 1);
}

TEST(GameIdMapper, FindsGamesByTheNamesOfTheBackend) {
    TestWorld world;
    GameIdMapper& mapper = ActiveScene().Add<GameIdMapper>();
    EXPECT_EQ(mapper.GetActivityBaseByGameId("reaction"), nullptr);
    mapper.activities = {std::make_shared<ActivityBase>(), std::make_shared<ActivityBase>()};
    // The first activity keeps the default CrossTraining, so the search has to go past it.
    mapper.activities[1]->id = GameId::ConeKnockout;
    EXPECT_EQ(mapper.GetActivityBaseByGameId("coneKnockoutV2"), mapper.activities[1]);
    // The backend text of this game is coneKnockoutV2; the form without V2 matches nothing.
    EXPECT_THROW(mapper.GetActivityBaseByGameId("coneKnockout"), std::out_of_range);
}
