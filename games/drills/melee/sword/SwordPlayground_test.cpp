/*
 * Plays the sword scenes and checks the fights from outside. Most tests load "Sword" without
 * detection, raise attack actions or set the shield on the player themselves, and step the world
 * until hp, messages or the camera show the result. The demo test instead loads its own scene and
 * waits for a raider to lose hp.
 */
#include "games/drills/melee/sword/SwordPlayground.h"

#include "gameframework/testing/TestGameScene.h"
#include "games/drills/melee/sword/Enemy.h"
#include "games/drills/melee/sword/EnemySpawnManager.h"
#include "games/drills/melee/sword/MainCharacterController.h"

namespace Game::SlayAttack {

struct Sword : TestGameScene {
    Sword() : TestGameScene(AddSwordPlayground) {}

    void LoadWithoutPlayer() {
        LeaveOutDetection();
        Load("Sword");
    }

    // Tests the condition before each step of 0.04 s and once more at the end, so a change in the
    // last step still counts.
    bool RunUntil(float seconds, const std::function<bool()>& condition) {
        for (; seconds > 0 && !condition(); seconds -= 0.04f)
            world.Step(0.04f);
        return condition();
    }

    static MainCharacterController& player() { return *Find<MainCharacterController>(); }
    static CharacterState state() { return player().characterController->state(); }
    static void Do(AttackActionType action) {
        player().attackDetectorsManager->attackActionObserver.Raise(action);
    }

    Ref<EnemyMeleeController> WaitForRaider() {
        EXPECT_TRUE(RunUntil(8, [] {
            return Find<EnemyWalkingController>() && Find<EnemyWalkingController>()->withinAttackDistance();
        }));
        return Find<EnemyMeleeController>();
    }
};

TEST_F(Sword, FellsARaiderWithAComboAndBringsTheNext) {
    LoadWithoutPlayer();
    const Ref<EnemyMeleeController> raider = WaitForRaider();
    std::vector<AttackType> hits;
    player().characterController->attackSuccessObserver.Subscribe(
        player(), [&](const auto&, AttackType attack) {
            // An attack is noted only when the raider has lost more hp than the hits noted so far
            // explain: hp must be below 3 for the first, below 2 for the second.
            if (!raider || raider->hp < 3 - int(hits.size()))
                hits.push_back(attack);
        });
    for (const int left : {2, 1, 0}) {
        Do(AttackActionType::RightHandDown);
        ASSERT_TRUE(RunUntil(0.5f, [&] { return raider->hp == left; }));
        // The condition never holds, so this just lets nine steps, 0.36 s, pass before the next
        // blow.
        RunUntil(0.35f, [] { return false; });
    }
    using enum AttackType;
    EXPECT_THAT(hits, testing::ElementsAre(SlashRightToLeft, SlashLeftToRight, SlashRightToLeft));
    EXPECT_EQ(raider->object().Find<CharacterController>()->state(), CharacterState::Dying);
    // The reference turns empty when the raider's object is gone.
    EXPECT_TRUE(RunUntil(3, [&] { return !raider; }));
    EXPECT_FALSE(Find<EnemySpawnManager>()->enemyList().empty());
}

TEST_F(Sword, DefendsWithTheShieldAndAttacksAgainAfterwards) {
    LoadWithoutPlayer();
    player().characterController->ShieldStateDidUpdate(ShieldState::Up);
    Do(AttackActionType::TwoHandLeftAndRight); // refused
    // A move that was carried out would have switched to the SpecialMove camera, as it does below.
    EXPECT_EQ(player().cameraManager->selectedType, CameraType::Back);
    const Ref<EnemyMeleeController> raider = WaitForRaider();
    EXPECT_TRUE(
        RunUntil(2, [] { return player().shieldMessage->textLabel->text() == "Shield: Defend Succeed"; }));

    player().characterController->ShieldStateDidUpdate(ShieldState::Down);
    Do(AttackActionType::TwoHandLeftAndRight);
    EXPECT_EQ(player().stateMessage->textLabel->text(), "State: Attack");
    EXPECT_EQ(player().cameraManager->selectedType, CameraType::SpecialMove);
    EXPECT_TRUE(RunUntil(1.2f, [&] { return raider->hp == 0; }));
    EXPECT_TRUE(RunUntil(1.2f, [] { return player().cameraManager->selectedType == CameraType::Back; }));
}

TEST_F(Sword, IsSwungBeforeTheCamera) {
    Load("SwordDemo");
    EXPECT_TRUE(person.WaitAtMost(
        9, [] { return Find<EnemyMeleeController>() && Find<EnemyMeleeController>()->hp < 3; }));
}

} // namespace Game::SlayAttack
