/*
 * Tries single components of the jump games in a bare TestWorld. The tests build an object, set by
 * hand the references its component needs, and then step the world or call the component directly.
 * What counts is the state that can be read afterwards, such as a collider, a height or a label.
 */
#include "engine/input/Keys.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Label.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/jump/bunnyhop/platforms/FragilePlatform.h"
#include "games/jump/skipnik/animals/AnimalAnimator.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/farm/SelectionRing.h"
#include "games/jump/skipnik/field/Signs.h"
#include "games/jump/starbloop/Bird.h"
#include "games/jump/starbloop/LevelState.h"
#include "games/jump/starbloop/art/SpriteAnimator.h"
#include "pose/CvDetectionManager.h"

#include <gtest/gtest.h>

// Parts of the jump games in a scene that gives them no looks.
struct JumpPartsAlone : testing::Test {
    // Steps until nothing is left, so a remainder costs a whole step: Run(0.03f) takes two steps
    // and moves the world by 0.04 s.
    void Run(float seconds) {
        for (float left = seconds; left > 0; left -= 1 / 50.f)
            world.Step(1 / 50.f);
    }

    TestWorld world;
};

TEST_F(JumpPartsAlone, AFragilePlatformBreaksOnceAndComesBack) {
    Ref<BunnyHop::FragilePlatform> platform;
    ActiveScene().Add("Platform", [&](SceneObject& object) {
        object.Add<BoxCollider>().isTrigger = true;
        platform = object.Add<BunnyHop::FragilePlatform>();
        platform->collider2D = object.Add("Ground").Add<BoxCollider>();
        platform->standableTime = 200;
        platform->respawnTime = 300;
    });
    Run(0.1f);
    platform->triggerDisappearance.Publish();
    // The second event must not add another cycle. Counted in milliseconds from here, the ground
    // goes at 200 and is back at 500. A second cycle after that would take it away again from 700
    // to 1000, and the check at 800 would fail.
    platform->triggerDisappearance.Publish();
    Run(0.1f);
    EXPECT_TRUE(platform->collider2D->IsEnabled());
    Run(0.2f);
    EXPECT_FALSE(platform->collider2D->IsEnabled());
    Run(0.5f);
    EXPECT_TRUE(platform->collider2D->IsEnabled());
}

TEST_F(JumpPartsAlone, AFlyerStandsStillUntilTheSpaceKeyLiftsIt) {
    using FlappyJump::Bird;
    const ReactiveProperty<FlappyJump::LevelState> level {FlappyJump::LevelState::WaitForPlayers};
    Ref<Bird> bird;
    ActiveScene().Add("Bird", [&](SceneObject& object) {
        object.Add<RigidBody>();
        object.Add<BoxCollider>();
        object.Add<SpriteRenderer>();
        object.Add<FlappyJump::SpriteAnimator>();
        bird = object.Add<Bird>();
        bird->levelState = &level;
        bird->cvDetectionManager = ActiveScene().Add("Detection").Add<CvDetectionManager>();
        bird->player = ActiveScene().Add("Player").Add<PoseFollower>();
        bird->player->cvDetectionManager = bird->cvDetectionManager;
    });
    Run(0.5f);
    EXPECT_EQ(bird->transform().position().y, 0);

    TestInput input;
    input.Tap(Key::Space);
    input.Tap(Key::Space);
    Run(0.5f);
    // The level stays at WaitForPlayers throughout, so the taps make the bird ready without
    // starting its play.
    EXPECT_EQ(bird->state.value(), Bird::State::ReadyToPlay);
    EXPECT_EQ(bird->transform().position().y, 1);
}

TEST_F(JumpPartsAlone, AnAnimalMakesUpForItsJumpsAndCelebrates) {
    using JumpRope::AnimalAnimator;
    Ref<JumpRope::JumpRopeCharacter> animal;
    ActiveScene().Add("Animal", [&](SceneObject& object) {
        object.Add<AnimalAnimator>();
        animal = object.Add<JumpRope::JumpRopeCharacter>();
    });
    animal->StartGamePlay(3, {});
    for (int jump = 0; jump < 6; ++jump)
        animal->JumpDetected();
    const AnimalAnimator& animator = *animal->animalAnimator;
    Run(0.03f);
    // Six jumps were reported and one is under way, which leaves a backlog of 5 and a speed of 5 /
    // 1.5, about 3.33.
    EXPECT_FLOAT_EQ(animator.speed, 5 / 1.5f); // the first has begun
    int spins = 0;
    // Subscribed after the first jump has begun, so only spins that start from here on are
    // counted.
    animal->animalAnimator->spinStarted.Subscribe(*animal, [&] { ++spins; });
    Run(5);
    EXPECT_EQ(animal->pendingJumpCount(), 0);
    EXPECT_EQ(spins, 2);
    EXPECT_EQ(animator.move(), AnimalAnimator::Move::Idle);
}

TEST_F(JumpPartsAlone, ACountIsWrittenInItsPlayersColour) {
    Ref<JumpRope::CountingBubble> bubble;
    ActiveScene().Add("Bubble", [&](SceneObject& object) {
        bubble = object.Add<JumpRope::CountingBubble>();
        bubble->label = object.Add("Text").Add<Label>();
        bubble->colors = {white, black};
    });
    Run(0.1f);
    bubble->SetText("1,000", 1);
    EXPECT_EQ(bubble->label->color, black);
    // There are two colours, for the indices 0 and 1. Index 2 has none, and the label must still
    // be black afterwards.
    bubble->SetText("1,001", 2);
    EXPECT_EQ(bubble->label->color, black);
    bubble->Unpin();
    Run(1);
    // The Ref turns false once its object is gone, which shows that an unpinned bubble removes
    // itself within the second.
    EXPECT_FALSE(bubble);
}

TEST_F(JumpPartsAlone, ARingKnowsTwoPlayersAndThreePlaces) {
    using JumpRope::SelectionRing;
    SelectionRing& ring = SelectionRing::StandardTemplate().Instantiate();
    ring.SetPlayer(SelectionRing::Player::Player2);
    EXPECT_EQ(ring.playerLabel->text(), "2P");
    // A value outside the enum is treated differently by the two setters: an unknown player
    // empties the label, while an unknown position throws.
    ring.SetPlayer(SelectionRing::Player(2));
    EXPECT_EQ(ring.playerLabel->text(), "");
    EXPECT_THROW(ring.SetPosition(SelectionRing::Position(3)), std::out_of_range);
}
