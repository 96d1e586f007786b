/*
 * Plays the duel with simulated hands and keys, and checks the scores, the targets that remain and
 * the places where new ones may appear. Most tests fix the kinds of targets with Deal, which also
 * starts play and waits until they are there. Touches then go through the rule to the two score
 * controllers, which scores() reads back as a pair, first player first. Time passes only in steps,
 * so the points for speed can be foretold.
 */
#include "games/drills/duel/TwoPlayerReactionGameRule.h"

#include "engine/testing/TestInput.h"
#include "games/drills/duel/ReactionDuel.h"
#include "games/drills/duel/TwoPlayerScoreController.h"
#include "games/drills/targets/RandomLocationTargetGenerator.h"
#include "games/drills/targets/TargetTypeConfig.h"
#include "games/drills/testing/TestDrill.h"

namespace ReactionDuel {

struct Duel : TestDrill {
    Duel() { Build(ReactionDuelDrill()); }

    // The lists are replaced before Begin, so that the first round already deals these kinds. Each
    // player gets all of them: three kinds make six targets.
    void Deal(const std::vector<Kind>& kinds) {
        for (const Ref<TargetTypeConfig>& card : ActiveScene().FindAllInChildren<TargetTypeConfig>())
            card->list = kinds;
        Begin();
        WaitForTargets();
    }

    static std::pair<int, int> scores() {
        const auto& both = Find<TwoPlayerScoreController>()->scoreControllers;
        return {both[0]->score, both[1]->score};
    }
};

TEST_F(Duel, PaysEachPlayerForTheirOwnSpeed) {
    Deal({Kind::Normal, Kind::Avoid});
    const std::vector<Ref<HittableTarget>> good = Targets(Kind::Normal);
    EXPECT_NEAR(good[1]->transform().position().x - good[0]->transform().position().x, 16.0f / 9, 1e-4);
    // The second player's hand on the first player's target neither scores nor uses it up, as the
    // next touch still earns the full 10.
    TouchAt(good[0]->transform().position(), Part::LeftHand, "Player2");
    Touch(good[0]);
    EXPECT_EQ(scores(), std::pair(10, 0));
    EXPECT_EQ(Targets().size(), 2u); // the first player's spikes have gone
    // The same kind of target pays 6 instead of 10 when it is hit 0.85 seconds later.
    Step(0.85f);
    Touch(good[1]);
    EXPECT_EQ(scores(), std::pair(10, 6));
    EXPECT_NEAR(WaitForTargets(), 0.6f, 0.1f);
    EXPECT_NEAR(StepUntil([] { return Targets().empty(); }), 4, 0.1f);
}

TEST_F(Duel, CountsOnlyTheFirstOfAGoodAndABadHitInOneMovement) {
    Deal({Kind::Normal, Kind::Normal, Kind::Avoid});
    const std::vector<Ref<HittableTarget>> targets = Targets();
    ASSERT_EQ(targets.size(), 6u);
    Touch(targets[5]); // they have come upon a hand that was there
    EXPECT_EQ(scores(), std::pair(0, 0));
    // Half a second on, the spike that cost nothing just now costs the second player 5.
    Step(0.5f);
    Touch(targets[0]);
    // This spike follows the first player's good hit at once, so it takes nothing from their 7
    // points.
    Touch(targets[2]);
    Touch(targets[5]);
    EXPECT_EQ(scores(), std::pair(7, -5));
    EXPECT_EQ(Targets().size(), 2u);
}

TEST_F(Duel, CountsOnlyHandsThatMove) {
    Deal({Kind::Normal});
    const glm::vec3 place = Targets().front()->transform().position();
    SceneObject& hand =
        *Find<RandomLocationTargetGenerator>()->players[0]->FindNamed("LeftHand", Search::InactiveToo);
    hand.SetActive(true);
    const auto scoreAfterMoving = [&](float from, float to, float seconds) {
        for (float time = 0; time <= seconds; time += 0.05f) {
            hand.transform().SetPosition(place + glm::vec3(0, glm::mix(from, to, time / seconds), 0));
            Step(0.05f);
        }
        return scores().first;
    };
    // The hand covers 0.5 in 1.5 seconds, about 0.33 a second, and earns nothing even on the
    // target. The next movement covers 0.1 in 0.1 seconds, three times as fast, and scores.
    EXPECT_EQ(scoreAfterMoving(0.5f, 0, 1.5f), 0);
    EXPECT_GT(scoreAfterMoving(0, 0.1f, 0.1f), 0) << "from where it is";
}

TEST_F(Duel, NoTargetComesUponAHandOfEitherPlayer) {
    Begin();
    const RandomLocationTargetGenerator& generator = *Find<RandomLocationTargetGenerator>();
    for (const int playerIndex : {0, 1}) {
        SceneObject& player = *generator.players[std::size_t(playerIndex)];
        // The second player's arm is 16/9 further right, yet it rules out the same place in the
        // first half, because both players get the same positions.
        const float x = -0.9f + float(playerIndex) * 16 / 9;
        for (const auto& [name, height] : {std::pair("LeftElbow", 0.8f), {"LeftHand", 1.f}}) {
            SceneObject& node = *player.FindNamed(name, Search::InactiveToo);
            node.SetActive(true);
            node.transform().SetPosition({x, height, 0});
        }
        world.Step(0);
        EXPECT_FALSE(generator.IsGoodPose(0.2f, {{-0.9f, 1.25f, 0}}));
        EXPECT_TRUE(generator.IsGoodPose(0.2f, {{-0.9f, 1.3f, 0}}));
        // The first arm must be gone before the second is tried, or it alone could explain the
        // refusal.
        player.SetActive(false);
    }
}

TEST_F(Duel, SkipsRoundsOnlyWhileItIsPlayed) {
    EditConfig<TwoPlayerReactionGameRule>().touchScreenHit = true;
    Deal({Kind::Normal});
    TestInput input;
    input.Tap(Key::X);
    EXPECT_TRUE(Targets().empty());
    core->state.Set(GameState::Ending);
    input.Tap(Key::X);
    // A second is longer than the pause of about 0.6 seconds between rounds, so a new round would
    // show by now.
    Step(1);
    EXPECT_TRUE(Targets().empty());
}

} // namespace ReactionDuel
