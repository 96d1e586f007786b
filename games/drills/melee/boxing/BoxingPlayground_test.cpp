/*
 * Plays the boxing scenes through their events and checks what both fighters do. Ring is the
 * shared driver: Enter loads a scene and starts to collect the fighter's completed attacks, then
 * Do raises player actions and steps time while it samples the rival's animation. Where detection
 * is left out, the actions come from Do; in the demo scene they come from the simulated person.
 * The last two tests need no scene.
 */
#include "games/drills/melee/boxing/BoxingPlayground.h"

#include "engine/motion/Animator.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/drills/melee/boxing/BoxingControllers.h"

namespace Game::Boxing {

using SlayAttack::AddBoxingPlayground;
using SlayAttack::AttackActionType;
using SlayAttack::AttackDetectorsManager;
using SlayAttack::BoxingController;
using testing::ElementsAre;

struct Ring : TestGameScene {
    Ring() : TestGameScene(AddBoxingPlayground) {}

    void Enter(const char* scene) {
        Load(scene);
        Find<BoxingController>()->fighter->attackCompleteObserver.Subscribe(ActiveScene(),
            [this](const auto&, const Attack& attack) { attacks.push_back(attack.TriggerString()); });
        ActiveScene().FindNamed("Rival")->Find<FighterController>()->CancelCalls();
    }

    void Do(std::initializer_list<AttackActionType> actions, float thenSeconds) {
        // The actions are raised with no step between them, so the controller gets them all at the
        // same moment of game time.
        for (const AttackActionType action : actions)
            Find<AttackDetectorsManager>()->attackActionObserver.Raise(action);
        for (; thenSeconds > 0; thenSeconds -= 0.025f) {
            world.Step(0.025f);
            const std::string state = ActiveScene().FindNamed("Rival")->Find<Animator>()->currentState();
            // An answer is noted when the state changes, so two equal ones in a row count twice
            // only if another state, such as Idle, was sampled between them.
            if (state != "Idle" && state != rivalState)
                answers.push_back(state);
            rivalState = state;
        }
    }

    std::vector<std::string> attacks; // completed
    std::vector<std::string> answers; // of the rival
    std::string rivalState;
};

TEST_F(Ring, ThreeQuickPunchesEarnASpecialAttack) {
    LeaveOutDetection();
    Enter("Boxing");
    // The 2 s pause sets the first punch apart. The next three follow at 0.7 s, and the fifth
    // action comes out as the special attack.
    for (const float pause : {2.f, 0.7f, 0.7f, 0.7f, 1.f})
        Do({AttackActionType::LeftPunch}, pause);
    EXPECT_THAT(attacks,
        ElementsAre("LightPunchRight", "LightPunchLeft", "LightPunchRight", "LightPunchLeft",
            testing::AnyOf("UpperCutRight", "KickRight")));
    EXPECT_THAT(answers, testing::AllOf(testing::SizeIs(5), testing::Each("HitRib")));
}

TEST_F(Ring, StrictAndCasualControllersLetOneAttackWait) {
    using enum AttackActionType;
    LeaveOutDetection();
    Enter("BoxingStrict");
    ActiveScene().FindNamed("Rival")->Find<FighterController>()->defenseMode = true;
    Do({RightHandDown, LeftHandUp, LeftPunch, RightPunch}, 1.5f);
    EXPECT_THAT(answers, ElementsAre("BlockRight", "BlockCenterSmall"));
    Enter("BoxingCasual");
    // Enter empties no list, so the attacks expected below are those of both scenes together.
    Do({RightHandDown, RightHandDown, RightHandDown}, 1.5f);
    EXPECT_THAT(attacks, ElementsAre("UpperCutLeft", "LightPunchLeft", "LightPunchRight", "LightPunchLeft"));
}

TEST_F(Ring, SeesPunchesBeforeTheCamera) {
    Enter("BoxingDemo");
    EXPECT_TRUE(person.WaitAtMost(6, [&] { return attacks.size() >= 4; }));
}

TEST(BoxingUtils, ReadsAttacksOfTwoWords) {
    EXPECT_EQ(BoxingUtils::AttackStringSplit("kick RIGHT"), Attack::Default(AttackType::Kick));
    for (const char* text : {"kick", "kick right now", "slap left", ""})
        EXPECT_FALSE(BoxingUtils::AttackStringSplit(text)) << text;
}

TEST(Attack, HasNoMeaningInAnUnknownDirection) {
    const Attack attack {AttackType::Kick, AttackDirection(2)};
    // The same bad direction shows up in three ways: two different exceptions, and an empty result
    // from AttackToDefense.
    EXPECT_THROW(attack.attackCastableType(), std::invalid_argument);
    EXPECT_THROW(attack.Next(AttackType::Kick), std::out_of_range);
    EXPECT_FALSE(Defense::AttackToDefense(attack));
}

} // namespace Game::Boxing
