/*
 * Tests the nail game both through moving hands and through blows raised directly on a nail. The
 * fixture loads the game at once, so tests can change bodies before they call Start. Depth reads a
 * nail's position in steps, and HitsToWin derives from it how many single steps are left. The last
 * test does without the game and checks one hammer's merging in a small world of its own.
 */
#include "games/party/minigames/nailedit/NailedIt.h"

#include "engine/physics/CircleCollider.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/party/minigames/nailedit/NailBehaviour.h"
#include "games/party/minigames/nailedit/NailedItGameRule.h"
#include "games/party/minigames/nailedit/NailsContainer.h"
#include "games/party/minigames/nailedit/SingleHammerBehaviour.h"
#include "games/party/testing/MinigameTest.h"

#include <gtest/gtest.h>

#include <array>

namespace Bomblin::NailedIt {

using Key = CustomLabel::Key;

class NailedItTest : public MinigameTest {
protected:
    NailedItTest() { Load(Describe()); }

    static NailsContainer& row(int playerIndex) {
        return *Find<NailedItGameRule>()->playerNails[playerIndex];
    }
    static int Depth(int playerIndex, int nailIndex) { return row(playerIndex).nails[nailIndex]->positionY; }
    static int HitsToWin(int playerIndex, int nailIndex) {
        // Half the steps lead from the start to all in. With 44 in all, an untouched nail needs
        // 22, and one at +2 needs 20.
        return row(playerIndex).config->numberOfHitsToSet / 2 - Depth(playerIndex, nailIndex);
    }

    // Of the left player, above the inner nail.
    void MoveHands(std::initializer_list<Key> hands, float aboveNail, float seconds) {
        const glm::vec2 goal = glm::vec2(row(0).nails[0]->GetColliderTopCenter()) + glm::vec2(0, aboveNail);
        for (const Key hand : hands)
            PutHand(0, hand, goal);
        Run(seconds);
    }

    // Goes past collider, cooldown and speed. A swing height of 0 with single hammers is worth one
    // step, so the count of hits is the count of steps.
    static void Hit(int playerIndex, int nailIndex, int times) {
        for (int hit = 0; hit < times; ++hit)
            row(playerIndex).nails[nailIndex]->hitObserver.Raise(0);
    }
};

TEST_F(NailedItTest, HighSwingsAndBothHandsHitHarder) {
    PutHand(0, Key::LeftHand, {-0.42f, 0.5f});
    Run(0.01f);
    Start();
    Run(0.5f);
    const int before = Depth(0, 0);
    MoveHands({Key::LeftHand}, 0.3f, 0.5f);
    EXPECT_EQ(Depth(0, 0), before) << "from below";
    // The low swing gives 1 step and the high one 2, which makes 3 in all. Both hands from 0.6
    // then add 3 * 2 = 6, hence the 9 below.
    for (const auto& [height, steps] : {std::pair(0.3f, 1), {0.6f, 3}}) {
        MoveHands({Key::LeftHand}, height, 0.4f);
        MoveHands({Key::LeftHand}, 0, 0.4f);
        EXPECT_EQ(Depth(0, 0), before + steps);
    }

    MoveHands({Key::LeftHand, Key::RightHand}, 0.6f, 1.3f);
    MoveHands({Key::LeftHand, Key::RightHand}, 0, 0.3f);
    EXPECT_EQ(Depth(0, 0), before + 9);
    EXPECT_EQ(Depth(1, 0), -Depth(0, 0));
    // As long as the default life of a big hammer that ends by itself. It must still be there,
    // because this game ends it by parting the hands.
    Run(3);
    EXPECT_TRUE(Find<NailedItGameRule>()->playerHammers[0]->isMerged());
    PutHand(0, Key::RightHand, {-1.3f, 1});
    Run(0.5f);
    EXPECT_FALSE(Find<NailedItGameRule>()->playerHammers[0]->isMerged());
}

TEST_F(NailedItTest, ALatePlayerCannotWinADecidedNail) {
    // Player 1 has no body at first, so their row is not activated, but its nails are pushed out
    // all the same.
    bodies[1].reset();
    Start();
    Run(0.1f);
    Hit(0, 0, HitsToWin(0, 0));
    bodies[1] = Standing(0.89f);
    Run(0.1f);
    // Showing the late row must not bring a decided nail back, while its neighbor opens as usual.
    EXPECT_EQ(row(1).nails[0]->state(), NailBehaviour::State::GrownTooHigh);
    EXPECT_EQ(row(1).nails[1]->state(), NailBehaviour::State::Shown);

    Hit(1, 1, HitsToWin(1, 1));
    EXPECT_TRUE(core().IsPlaying());
    Hit(1, 2, HitsToWin(1, 2));
    EXPECT_EQ(Scores(), (std::array {1, 2}));
    EXPECT_FALSE(core().IsPlaying());
}

TEST_F(NailedItTest, ThePlankIsHigherForPlayersWhoAreFarAway) {
    // Both players are moved back, since the bench follows the lower of their two heights and
    // would stay down for one alone.
    for (const int playerIndex : bothPlayers)
        Resize(playerIndex, 0.8f, 1.31f);
    Start();
    Run(0.5f);
    const float rise = Find<NailedItGameRule>()->workbench->transform().position().y;
    EXPECT_GT(rise, 0.1f);
    Hit(0, 0, HitsToWin(0, 0));
    EXPECT_NEAR(row(0).nails[0]->GetColliderTopCenter().y, 0.45f + rise, 0.05f);
}

TEST_F(NailedItTest, LeaningNailsAreWonWhenTheTimeIsUp) {
    Start();
    Run(0.5f);
    // Nail 0 leans to player 0 by two steps, nail 1 to player 1 by one, and nail 2 stays even. How
    // far a nail leans does not matter: each leaning one is worth a point.
    Hit(0, 0, 2);
    Hit(1, 1, 1);
    Find<TimeController>()->StartTimer(0);
    // Comes after the time is up, so these blows must count for nothing, though they would have
    // won the nail before.
    Hit(0, 2, HitsToWin(0, 2));
    EXPECT_EQ(Scores(), (std::array {1, 1}));
    EXPECT_EQ(row(1).nails[1]->state(), NailBehaviour::State::Hammered);
    // The last nails stay in view for one second: at 0.9 s the game still runs, at 1.1 s it is
    // over.
    Run(0.9f);
    EXPECT_TRUE(core().IsPlaying());
    Run(0.2f);
    EXPECT_FALSE(core().IsPlaying());
}

TEST(SingleHammer, MergesOnceTheOtherHasStayedLongEnough) {
    TestWorld world;
    const auto addHammer = [](float x) {
        SceneObject& object = ActiveScene().Add("Hammer");
        object.transform().SetPosition({x, 0, 0});
        object.Add<RigidBody>().gravityScale = 0;
        object.Add<CircleCollider>().isTrigger = true;
        return Ref(object.Add<SingleHammerBehaviour>([&](auto& added) { added.inputNode = object; }));
    };
    // Ten units apart, the hammers do not touch by themselves. Contact comes from the test alone,
    // through the raised event.
    const Ref<SingleHammerBehaviour> hammer = addHammer(-5), other = addHammer(5);
    int merges = 0;
    hammer->onBeginMerge.Subscribe(*hammer, [&] { ++merges; });
    world.Step(0);
    const auto stay = [&] {
        hammer->object().Find<Collider>()->triggerStayed.Raise(other->object().Find<Collider>());
    };
    // The wait is measured from this first contact: 0.18 s is too short, and the further 0.02 s
    // completes it.
    stay();
    for (const auto& [seconds, expected] : {std::pair(0.18f, 0), {0.02f, 1}}) { // 0.2 s in all
        world.Step(seconds);
        stay();
        EXPECT_EQ(merges, expected);
    }
}

} // namespace Bomblin::NailedIt
