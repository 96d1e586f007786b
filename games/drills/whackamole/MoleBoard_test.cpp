/*
 * Plays the drill in simulated time and checks how moles, board, hearts and clock act together.
 * Most tests put a single level with one kind of mole in place of the drill's own, wait for a mole
 * to come up and touch it. The others run the complete drill, for one player or for two with mods.
 * Waiting times are chosen around the delays in the board and the mole, so changing those can
 * upset a test.
 */
#include "games/drills/whackamole/MoleBoard.h"

#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/drills/testing/TestDrill.h"
#include "games/drills/whackamole/MoleCharacter.h"
#include "games/drills/whackamole/MoleMods.h"
#include "games/drills/whackamole/MoleTemplates.h"
#include "games/drills/whackamole/WhackAMole.h"
#include "progression/BaseActivityPointsCalculator.h"
#include "progression/testing/TestMods.h"

namespace WhackAMole {

struct Moles : TestDrill {
    // A board on which only this kind comes.
    void PlayWith(MoleKind kind, const std::function<void(MoleCharacter&)>& change = {}, int most = 1) {
        Build(WhackAMoleDrill());
        Template<MoleCharacter> mole = MoleTemplate(kind);
        if (change)
            mole.Change(change);
        // Replaced between Build and Begin, before moles are drawn. As the only level it is also
        // the last, so no score leads away from it.
        Find<MoleBoard>()->levels = {{.numMolesMax = most, .maxPunitiveMoles = 1, .moles = {mole}}};
        Begin();
    }

    static std::vector<Ref<MoleCharacter>> Up() {
        std::vector<Ref<MoleCharacter>> moles = ActiveScene().FindAllInChildren<MoleCharacter>();
        // Dismissed moles stay in the scene for two seconds, and would otherwise be taken for new
        // ones.
        std::erase_if(moles, [](const Ref<MoleCharacter>& mole) { return mole->dismissed(); });
        return moles;
    }

    Ref<MoleCharacter> NextMole() {
        StepUntil([] { return !Up().empty(); });
        return Up().at(0);
    }

    int Whack(const Ref<MoleCharacter>& mole, const std::string& tag = "Player1") {
        return TouchAt({mole->object().Find<Collider>()->bounds().center(), 0}, Part::LeftHand, tag);
    }

    void SeeHand(glm::vec2 place) {
        const std::shared_ptr<Pose> pose = StandingPose({128, 36}, far);
        // With the right wrist undetected, only the left hand can be what touches the mole.
        pose->nodes[Pose::kRightWristNodeIndex].isDetected = false;
        for (const int node : {Pose::kLeftElbowNodeIndex, Pose::kLeftWristNodeIndex}) {
            // Turns a place in the world into a pixel of the pose, whose y runs downwards: (1,
            // 0.5) becomes (200, 108).
            pose->nodes[std::size_t(node)].x = int(std::lround(128 + 72 * place.x));
            pose->nodes[std::size_t(node)].y = int(std::lround(144 - 72 * place.y));
        }
        Detect(pose);
    }

    static int hearts() { return Find<DynamicHeartsHealthBarController>()->currentHealth.value(); }
};

TEST_F(Moles, CountWhenTheyAreOutAndLeadToHigherLevels) {
    Play(WhackAMoleDrill());
    AddTestMods({});
    core->activityPointsCalculator->minBasePointsRequired = 0;
    core->activityPointsCalculator->StartRunning();
    EXPECT_EQ(Whack(NextMole()), 0); // it is only just rising
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(Find<MoleBoard>()->currentLevelIdx(), 0);
        const Ref<MoleCharacter> mole = NextMole();
        Step(0.25f);
        // The first blow kills and brings the point; the second meets a dismissed mole and adds
        // nothing.
        EXPECT_EQ(Whack(mole) + Whack(mole), 1);
    }
    EXPECT_EQ(core->activityPointsCalculator->GetActivityPointsToGain(), 3);
    EXPECT_EQ(hearts(), 3);
    EXPECT_EQ(Find<MoleBoard>()->currentLevelIdx(), 1);
}

TEST_F(Moles, FeelABlowFromAHandUnderWhichTheyRose) {
    PlayWith(MoleKind::Plain);
    const glm::vec3 head(NextMole()->object().Find<Collider>()->bounds().center(), 0);
    SceneObject& hand = AddLimb(head, Part::LeftHand, "Player1");
    // The contact came while the mole was still rising, so it was refused. HandleStay then
    // measures the stroke from where the hand rests, and finds no movement.
    Step(0.5f);
    EXPECT_EQ(score(), 0); // it only rests there
    hand.transform().SetPosition(head - glm::vec3(0, 0.15f, 0));
    Step(0.1f);
    EXPECT_EQ(score(), 1);
}

TEST_F(Moles, FeelOnlyHandsThatMove) {
    PlayWith(MoleKind::Plain, [](MoleCharacter& mole) { mole.expiry = 0; });
    const Ref<Collider> head = NextMole()->object().Find<Collider>();
    const auto moveHand = [&](float from, float to, float speed) {
        // Each step lasts 0.05 seconds, so speed is in units per second: 0.3 moves the hand by
        // 0.015 a step, 2 by 0.1.
        for (float height = from; height > to; height -= 0.05f * speed) {
            SeeHand(head->bounds().center() + glm::vec2(0, height));
            Step(0.05f);
        }
    };
    moveHand(0.4f, 0, 0.3f);
    EXPECT_EQ(score(), 0);
    moveHand(0, -0.3f, 2);
    EXPECT_EQ(score(), 1);
}

TEST_F(Moles, WithAHelmetTakeTheRightTool) {
    PlayWith(MoleKind::Helmet, [](MoleCharacter& mole) { mole.helmetTag = "Hammer"; });
    const Ref<MoleCharacter> mole = NextMole();
    Step(0.3f);
    // Without the hammer the helmet keeps both hit points. The hammer takes one, and the last one
    // needs no tool.
    Whack(mole);
    EXPECT_EQ(mole->hitPoints, 2);
    Whack(mole, "Hammer");
    EXPECT_EQ(Whack(mole), 0); // too soon after that
    Step(0.3f);
    EXPECT_EQ(Whack(mole), 3);

    GameDataStore::instance().enableMoleIceFistLeft = true;
    const Ref<MoleCharacter> next = NextMole();
    Step(0.3f);
    // Strength 3 takes both hit points in one blow, and multiplies the 3 points for hit and kill
    // to 9.
    EXPECT_EQ(Whack(next, "Hammer"), 9);
}

TEST_F(Moles, WithSpikesHurtAndComeInSmallNumbers) {
    PlayWith(
        MoleKind::Spiky, [](MoleCharacter& mole) { mole.expiry = 0; }, 4);
    Step(10);
    // The level has room for four, but a limit of 1 shuts out spiky moles only when more than one
    // is up. So a second still comes, and a third does not.
    EXPECT_EQ(Up().size(), 2u);
    EXPECT_EQ(Whack(Up()[0]) + Whack(Up()[0]), 0);
    EXPECT_EQ(hearts(), 2);
}

TEST_F(Moles, ThatStealAllHeartsEndTheGameOnce) {
    PlayWith(MoleKind::Thief);
    int endings = 0;
    core->state.Subscribe(*core, [&](GameState state) { endings += state == GameState::Ending; });
    StepUntil([] { return hearts() == 0; });
    const int secondsLeft = Find<TimeController>()->remainingTime();
    // Long enough for the picture after 0.2 seconds and the removal of the moles after 1, but
    // short of the 3 seconds at which LoseGame ends the game.
    Step(1.2f);
    EXPECT_EQ(Find<TimeController>()->remainingTime(), secondsLeft);
    EXPECT_TRUE(ActiveScene().FindNamed("GameOver"));
    EXPECT_FALSE(Find<MoleCharacter>());
    EXPECT_TRUE(IsPlaying());
    // Stops the game before LoseGame does. The wait after it outlasts that task, which must then
    // not set Ending a second time.
    core->StopGame(true);
    Step(3);
    EXPECT_EQ(endings, 1);
}

TEST_F(Moles, AreMetWithTheModsThatAreSwitchedOn) {
    AddTestMods({MoleModCatalog(GameId::WhackAMole2P)});
    // Switched on before the drill is played, because the board applies the mods when it sets up
    // the hearts.
    for (const ModId id : {ModId::WaMArmor2Hp, ModId::WaMMetalHammerLeft, ModId::WaMConstructionTheme})
        GiveAndActivateMod(id);
    Play(WhackAMoleForTwoDrill());
    EXPECT_EQ(hearts(), 5);
    // Five hearts put the bar at 1.679 - 5 * 0.15 = 0.929.
    EXPECT_NEAR(Find<DynamicHeartsHealthBarController>()->transform().position().x, 0.929f, 1e-4);
    std::map<std::string, int> worn;
    for (const auto& piece : Find<MoleMods>()->object().children())
        ++worn[piece->name];
    EXPECT_EQ(worn, (std::map<std::string, int> {{"Armor", 2}, {"Hammer", 2}, {"Mole", 2}, {"Paw", 2}}));
    EXPECT_TRUE(ActiveScene().FindNamed("BuildingSite"));
}

} // namespace WhackAMole
