/*
 * Puts single parts of the minigames into an otherwise bare world and checks what they do when
 * they are stepped, touched or called directly. Each test fills the fields that its part needs,
 * such as a config, labels or renderers, and then reads states, positions or events. Run advances
 * the time, and AddHand supplies a moving tool where a touch is needed. Distances, speeds and
 * waiting times depend on each other, so whoever changes one should check the others.
 */
#include "engine/audio/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/minigames/chopperrace/ChopperBehavior.h"
#include "games/party/minigames/dirtydigger/CaveMap.h"
#include "games/party/minigames/dirtydigger/InteractableBlock.h"
#include "games/party/minigames/duckthegoose/AttackerSpawnManager.h"
#include "games/party/minigames/duckthegoose/NestAttacker.h"
#include "games/party/minigames/nailedit/NailBehaviour.h"
#include "games/party/minigames/nailedit/NailsContainer.h"
#include "games/party/minigames/shakeitoff/StickyAttacker.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"
#include "games/party/minigames/slapfish/HeadNestBehaviour.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>
#include <tuple>

namespace Bomblin {

// The things of the minigames in a scene that gives them no looks and measures no players.
class PartsAlone : public testing::Test {
protected:
    using Key = CustomLabel::Key;

    // Advances in steps of 1/50 second, so 0.1 is about five steps. Rounding in the remainder may
    // add one more, so no test should count on an exact number.
    void Run(float seconds) {
        for (float left = seconds; left > 0; left -= 1 / 50.f)
            world.Step(1 / 50.f);
    }

    static SceneObject& AddHand(glm::vec2 position, glm::vec2 velocity) {
        SceneObject& hand = ActiveScene().Add("Hand", [&](SceneObject& object) {
            object.transform().SetPosition({position, 0});
            MakeTool(object, {.mass = 5});
        });
        // Find needs the body that MakeTool gives the hand, so the velocity is set after the
        // object has been built.
        hand.Find<RigidBody>()->SetVelocity(velocity);
        return hand;
    }

    // Triggers stay set in it.
    static Animator& AddIdleAnimator(SceneObject& object) {
        return object.Add<Animator>([](Animator& animator) { animator.states = {{{.name = "Idle"}}}; });
    }

    TestWorld world;
};

TEST_F(PartsAlone, ABurrSticksToThePointThatItIsMeantFor) {
    using namespace ShakeItOff;
    // Neither the nodes nor the burr are moved from their default place, so only the label can
    // decide which node it sticks to. The left wrist is added first and is child 0, the right one
    // is child 1; the checks at the end rely on this order.
    for (const Key key : {Key::LeftWrist, Key::RightWrist})
        ActiveScene().Add("Node", [&](SceneObject& node) {
            node.Add<CustomLabel>().labels = {key, Key::Player1};
            AddCircle(node, 0.05f).isTrigger = true;
        });
    Ref<StickyAttacker> burr;
    ActiveScene().Add("Burr", [&](SceneObject& object) {
        AddBody(object, 1, 0);
        AddCircle(object, 0.1f).isTrigger = true;
        burr = object.Add<StickyAttacker>();
        burr->gameConfig = std::make_shared<ShakeItOffGameConfig>();
        burr->SetConfig({.nodeLabel = Key::RightWrist});
    });
    Run(0.1f);
    EXPECT_EQ(burr->state(), StickyAttackerState::AttachedToTarget);
    EXPECT_FALSE(HasLabel(*ActiveScene().children()[0], Key::Occupied));
    EXPECT_TRUE(HasLabel(*ActiveScene().children()[1], Key::Occupied));
}

TEST_F(PartsAlone, ASlappedFishStunsTheOtherPlayer) {
    using namespace SlapFish;
    const auto config = std::make_shared<SlapFishGameConfig>(
        SlapFishGameConfig {.initialVelocity = 0, .initialVelocityDelta = 0, .fishTimeSlowScale = 0});
    Ref<HeadNestBehaviour> head;
    ActiveScene().Add("Head", [&](SceneObject& object) {
        object.tag = HeadNestBehaviour::tag;
        object.transform().SetPosition({1, 1, 0});
        AddCircle(object, 0.2f);
        head = object.Add<HeadNestBehaviour>();
        head->playerIndex = 1;
        head->gameConfig = config;
    });
    Ref<FishBehaviour> fish;
    ActiveScene().Add("Fish", [&](SceneObject& object) {
        object.tag = FishBehaviour::tag;
        object.transform().SetPosition({0, 1, 0});
        AddBody(object, 1, 0);
        AddCircle(object, 0.1f);
        fish = object.Add<FishBehaviour>();
        fish->gameConfig = config;
        fish->animationController = AddIdleAnimator(object);
    });
    fish->SetConfig({head->object().Find<Collider>(), 0});
    Run(0.1f);
    // The hand starts 0.4 to the left of the fish and, at 2 units a second, needs at most 0.2
    // seconds to reach it. The rest of the following second is left for the fish to get to the
    // head, which is 1 unit away.
    AddHand({-0.4f, 1}, {2, 0});
    Run(1);
    EXPECT_TRUE(fish->CanAttackPlayerAtIndex(1));
    EXPECT_TRUE(fish->animationController->IsSet("isAttacking"));
    EXPECT_TRUE(head->isStunned());
    // The stun has to wear off in this time; at most 4 seconds have then passed since the hand was
    // added.
    Run(3);
    EXPECT_FALSE(head->isStunned());
}

TEST_F(PartsAlone, NailsAreDrivenInAndOutFromTheirOwnHeights) {
    using namespace NailedIt;
    Ref<NailsContainer> row;
    ActiveScene().Add("Nails", [&](SceneObject& object) {
        row = object.Add<NailsContainer>();
        // One nail starts at 0 and one at 1. If depths were measured from the row instead of from
        // each nail's own height, the second nail would give it away.
        for (const float height : {0.f, 1.f}) {
            SceneObject& nail = AddObjectAt(object, "Nail", {0, height});
            AddBox(nail, {0.2f, 0.2f}).isTrigger = true;
            row->nails.push_back(nail.Add<NailBehaviour>());
            row->nails.back()->image = nail.Add("Image");
            // Both effects are the same particle system, as nothing below tells them apart.
            row->nails.back()->hammeredEffect = row->nails.back()->grownTooHighEffect =
                nail.Add<ParticleSystem>();
        }
    });
    float hammeredTop = 0;
    row->nailHammered.Subscribe(*row, [&](int, const glm::vec3& top) { hammeredTop = top.y; });
    Run(0.1f);
    row->ShowNails();
    const Transform& nail = row->nails[0]->transform();
    // A shown nail stands 0.45 below its own height. A depth of 2 sinks it by another 0.18, which
    // is 0.09 a unit; at that rate a depth of 6 would pass -0.9, where the nail has to stop and
    // count as hammered.
    EXPECT_NEAR(nail.localPosition().y, -0.45f, 1e-4f);
    row->UpdateNailDepth(0, 2);
    EXPECT_NEAR(nail.localPosition().y, -0.63f, 1e-4f);
    row->UpdateNailDepth(0, 6);
    EXPECT_NEAR(nail.localPosition().y, -0.9f, 1e-4f);
    EXPECT_EQ(row->nails[0]->state(), NailBehaviour::State::Hammered);
    // The event reports the top of the nail and not its position: -0.9 + 0.37 = -0.53.
    EXPECT_NEAR(hammeredTop, -0.53f, 1e-4f);

    // The second nail stands at 1 - 0.45 = 0.55. A negative depth raises it, and -5 at 0.09 a unit
    // is 0.45, which brings it back to 1, where its image has to be hidden.
    EXPECT_NEAR(row->nails[1]->transform().localPosition().y, 0.55f, 1e-4f);
    row->UpdateNailDepth(1, -5);
    EXPECT_NEAR(row->nails[1]->transform().localPosition().y, 1, 1e-4f);
    EXPECT_FALSE(row->nails[1]->image->IsActive());
}

TEST_F(PartsAlone, AChopperStopsTurningAtItsLimit) {
    SceneObject& object = ActiveScene().Add("Chopper");
    RigidBody& body = AddBody(object, 1, 0);
    // The chopper looks for a body and an AudioSource on its object, so it gets both, although
    // Steer uses only the body.
    object.Add<AudioSource>();
    const auto& chopper = object.Add<ChopperRace::ChopperBehavior>();
    // Just below the limit, the spin is kept and the head turns the chopper further. Beyond it the
    // spin is stopped, and a head on the same side turns nothing, while one on the other side
    // still turns it back. The rows expect the default limit to lie between 29 and 31 degrees.
    for (const auto& [angle, headsX, velocityAfter, isTurned] :
        {std::tuple(29.f, -1.f, 50.f, true), {31.f, -1.f, 0.f, false}, {31.f, 1.f, 0.f, true}}) {
        object.transform().SetAngle(angle);
        body.SetAngularVelocity(50);
        chopper.Steer({headsX, 1});
        EXPECT_NEAR(body.angularVelocity(), velocityAfter, 1e-3f);
        EXPECT_EQ(std::abs(object.transform().angle() - angle) > 0.1f, isTurned);
    }
}

TEST_F(PartsAlone, JunkIsAimedFromWhereItsThrowerWasPut) {
    using namespace DedoVuva;
    auto& thrower = ActiveScene().Add("Thrower").Add<AttackerSpawnManager>();
    // The thrower is moved after its component was added, to the very height of the apex. Junk
    // aimed from the old place at height 0 would need an upward speed, so a speed of 0 shows that
    // the new place counts.
    thrower.transform().SetPosition({0, 1, 0});
    thrower.trajectoryApex = {0, 1};
    thrower.gameConfig = std::make_shared<DuckTheGooseGameConfig>(
        DuckTheGooseGameConfig {.spawnRateCurve = Curve::Straight({{0, 9}}), .junk = {{"banana"}}});
    thrower.StartSpawn();
    Run(1.1f);
    const Ref<NestAttacker> junk = ActiveScene().FindInChildren<NestAttacker>();
    EXPECT_EQ(junk->config().initialImpulseVelocity.y, 0);
}

TEST_F(PartsAlone, ASolidTreasureBreaksUnderAHand) {
    using namespace DirtyDigger;
    const auto config = std::make_shared<DirtyDiggerGameConfig>();
    // Entry 0 keeps its defaults, so the 7 points show that SetBlockValueIndex(1) picked the
    // second entry.
    config->interactableBlocks = {{}, {.pointValue = 7}};
    Ref<InteractableBlock> block;
    ActiveScene().Add("Block", [&](SceneObject& object) {
        object.transform().SetPosition({0, 1, 0});
        AddBox(object, {0.2f, 0.2f});
        block = object.Add<InteractableBlock>();
        block->config = config;
        block->spriteRenderer = object.Add("Sprite").Add<SketchRenderer>();
        block->stageRenderer = object.Add("Stage").Add<SketchRenderer>();
    });
    block->SetBlockValueIndex(1);
    int points = 0;
    block->blockBroken.Subscribe(*block, [&](int value, glm::vec2) { points += value; });
    // From -0.4 to the block at 0 the hand needs at most 0.2 seconds, well within the half second
    // that is run.
    AddHand({-0.4f, 1}, {2, 0});
    Run(0.5f);
    // The values are summed, so a block that broke twice would give 14.
    EXPECT_EQ(points, 7);
    EXPECT_FALSE(block->object().Find<Collider>()->IsEnabled());
}

} // namespace Bomblin
