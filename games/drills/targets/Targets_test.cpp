// Targets, and where they come.
#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/PoseBox.h"
#include "games/drills/targets/AvoidPoseController.h"
#include "games/drills/targets/HittableTarget.h"
#include "games/drills/targets/PositionGenerator.h"
#include "games/drills/targets/RandomLocationTargetGenerator.h"
#include "games/drills/targets/TargetTemplate.h"
#include "games/drills/targets/TargetTypeConfig.h"
#include "games/drills/targets/TargetTypePoolController.h"
#include "games/drills/targets/TwoPlayerAreaTransform.h"

#include <gmock/gmock.h>

using State = HittableTarget::State;

// Each test gets its own world. A hand is a trigger circle of radius 0.1 on the layer "Pose", the
// one that PositionGenerator searches.
class Targets : public testing::Test {
protected:
    SceneObject& AddHand(glm::vec2 position) {
        SceneObject& hand = ActiveScene().Add("Hand");
        hand.layer = LayerNamed("Pose");
        hand.transform().SetPosition(glm::vec3(position, 0));
        hand.Add<CircleCollider>([](CircleCollider& collider) {
            collider.isTrigger = true;
            collider.SetRadius(0.1f);
        });
        return hand;
    }

    TestWorld world;
};

// The target has radius 0.5 and a hand 0.1, so hands at 0.3 touch it and hands at 2 don't. Both
// arrive in the same step, yet only the first may count.
TEST_F(Targets, AreHitOnceUnlessTheyAreArmedAgain) {
    HittableTarget& target = TargetTemplate().Instantiate();
    std::vector<std::string> hitters;
    target.targetHitObserver.Subscribe(target, [&](const Ref<SceneObject>&, const Ref<Collider>& collider) {
        hitters.push_back(collider ? collider->object().name : "click");
    });
    SceneObject& one = AddHand({2, 0});
    SceneObject& other = AddHand({-2, 0});
    const auto moveBoth = [&](float x) {
        one.transform().SetPosition({x, 0, 0});
        other.transform().SetPosition({-x, 0, 0});
        world.Step(0.02f);
    };
    world.Step(0.02f);
    moveBoth(0.3f);
    EXPECT_EQ(hitters.size(), 1u);
    moveBoth(2);
    moveBoth(0.3f);
    EXPECT_EQ(hitters.size(), 1u);
    // Arming alone adds no hit here, since the hands leave in the next step. They have to come in
    // again to be counted.
    target.SetIsActive(true);
    moveBoth(2);
    moveBoth(0.3f);
    EXPECT_EQ(hitters.size(), 2u);

    ActiveScene().Add("Camera").Add<Camera>();
    const Ref<Camera> camera = Camera::Main();
    // The first tap is about 0.14 from the middle and lands on the disc; the second is about 1.13
    // away and misses. So one hit is added, and it counts although nothing has armed the target
    // since the last touch.
    TestInput().Tap(camera->ToScreen({0.1f, 0.1f, 0}));
    TestInput().Tap(camera->ToScreen({0.8f, 0.8f, 0}));
    EXPECT_EQ(hitters.back(), "click");
    EXPECT_EQ(hitters.size(), 3u);

    // A target that is leaving takes no more taps, even while it still shrinks. The step of 0.2
    // seconds then lets it finish and vanish.
    target.RemoveTarget(TargetDisappearReason::Expired);
    TestInput().Tap(camera->ToScreen({0.1f, 0.1f, 0}));
    world.Step(0.2f);
    EXPECT_EQ(hitters.size(), 3u);
    EXPECT_FALSE(ActiveScene().FindInChildren<HittableTarget>());
}

// It was near when they came, or touched them while they did no harm yet.
TEST_F(Targets, SpikesLetAHandComeBackThatHadReachedPastThem) {
    // In the first case the hand starts within the room of 1 and there are no harmless seconds. In
    // the second it starts too far away, but touches the spikes in the first step, well within 0.2
    // seconds.
    for (const auto& [start, harmlessSeconds] : {std::pair(1.f, 0.f), {2.f, 0.2f}}) {
        SceneObject& hand = AddHand({start, 0});
        world.Step(0.02f);
        HittableTarget& spikes = TargetTemplate(harmlessSeconds, 1).Instantiate();
        spikes.SetState(State::Avoid);
        int hits = 0;
        spikes.targetHitObserver.Subscribe(spikes, [&](const auto&, const auto&) { ++hits; });
        const auto hitsAfterMovingTo = [&](float x) {
            hand.transform().SetPosition({x, 0, 0});
            world.Step(0.02f);
            return hits;
        };
        EXPECT_EQ(hitsAfterMovingTo(0.3f), 0);
        // At -0.8 the hand no longer touches, as 0.8 is more than 0.5 + 0.1, but it is still
        // within the room and goes on resting.
        EXPECT_EQ(hitsAfterMovingTo(-0.8f), 0);
        // Lets the harmless time run out, so that the next touch is forgiven only because the hand
        // is resting.
        world.Step(harmlessSeconds);
        EXPECT_EQ(hitsAfterMovingTo(-0.3f), 0) << start;
        // Now it is farther away than the room, which ends the resting. The same touch as before
        // then counts.
        EXPECT_EQ(hitsAfterMovingTo(-2), 0);
        EXPECT_EQ(hitsAfterMovingTo(-0.3f), 1) << start;
        // The next case needs a scene without this hand and these spikes.
        hand.DestroyNow();
        spikes.object().DestroyNow();
    }
}

TEST_F(Targets, HaveAColourForEveryKind) {
    // Goes through the kinds by their numbers, so it relies on Normal and TwoPlayerBonus being the
    // first and the last after Disabled.
    for (int kind = int(State::Normal); kind <= int(State::TwoPlayerBonus); ++kind) {
        HittableTarget& target = TargetTemplate().Instantiate();
        target.SetState(State(kind));
        EXPECT_NE(target.backgroundImage->look.color, white) << kind;
    }
}

TEST_F(Targets, ScaleTheColliderOfTheirTemplate) {
    SceneObject& object = ActiveScene().Add("Target");
    CircleCollider& collider = object.Add<CircleCollider>();
    collider.SetRadius(0.4f);
    HittableTarget& target = object.Add<HittableTarget>();
    // The factors must not add up: 0.4 becomes 0.7, then 0.3, then 0.7 again. Scaling the scaled
    // radius each time would end near 0.92.
    for (const float factor : {1.75f, 0.75f, 1.75f}) {
        target.ScaleCollider(factor);
        EXPECT_FLOAT_EQ(collider.radius(), 0.4f * factor);
    }
}

TEST_F(Targets, HaveNumbers) {
    HittableTarget& target = TargetTemplate().Instantiate();
    EXPECT_EQ(target.TargetId(), 0);
    // The size goes by the value and not by the length of the text: 99 shrinks to 0.7 and 100 to
    // 0.5, but -20 is below 10 and keeps the full size.
    for (const auto& [number, size] : {std::pair(9, 1.f), {10, 0.7f}, {99, 0.7f}, {100, 0.5f}, {-20, 1.f}}) {
        target.SetTextLabel(number);
        EXPECT_EQ(target.textLabel->style.size, size) << number;
        EXPECT_EQ(target.TargetId(), number);
    }
    // A text that merely begins with a digit is no number, so the target has no id.
    target.textLabel->text = "7up";
    EXPECT_EQ(target.TargetId(), 0);
}

TEST_F(Targets, ComeToBothSidesButNotOntoThePlayer) {
    AddHand({1, 1});
    world.Step(0);
    const Rect picture {{-1.5f, 0.5f}, {1.5f, 1.5f}};
    const Rect player {{-0.3f, 0}, {0.3f, 2}};
    // The region is far larger than the picture, so only the cut with the picture keeps the
    // targets in view.
    PositionGenerator places(picture, Rect::FromCenter({0, 1}, {100, 100}), {0, 0});
    for (int i = 0; i < 50; ++i) {
        const glm::vec2 first = places.GenerateNewTarget(0.2f, player);
        const glm::vec2 second = places.GenerateNewTarget(0.2f, player, first);
        ASSERT_TRUE(places.lastGeneratedPositonSatisfied);
        EXPECT_LT(first.x * second.x, 0);
        EXPECT_GT(glm::distance(first, second), 0.5f);
        for (const glm::vec2& position : {first, second}) {
            EXPECT_TRUE(picture.Contains(position));
            EXPECT_FALSE(player.Contains(position));
            // A target of 0.2 and a hand of 0.1 touch at 0.3. The bound is a little lower to allow
            // for rounding.
            EXPECT_GT(glm::distance(position, {1, 1}), 0.29f);
        }
    }
    // Here the whole picture is to be avoided, so every trial fails and the flag must say so.
    places.GenerateNewTarget(0.2f, picture);
    EXPECT_FALSE(places.lastGeneratedPositonSatisfied);
}

// The second player's half is mapped to the first one's, where the area lies.
TEST_F(Targets, LeaveRoomForTwoPlayers) {
    ARGameCore core; // never created: only the size of its picture counts
    // The picture is 4 wide, so the pose moves left by 2: the box at x = 1 lands at -1, in the
    // middle of the area.
    UIRectangle::On(ActiveScene()).SetSize({4, 2});
    core.videoFrameTransform = UIRectangle::On(ActiveScene());

    SceneObject& player = ActiveScene().Add("Player2");
    player.Add<TwoPlayerAreaTransform>().poseTransform =
        TwoPlayerAreaTransform::TransformType::FromRightToLeft;
    player.Add<PoseBox>([](PoseBox& box) {
        box.isDebugging = true;
        box.position = {1, 1, 0};
        box.size = {1, 2, 0};
    });
    player.Add<AvoidPoseController>().gameCore = Ref<ARGameCore>(&core, CancellationToken());
    SceneObject& area = ActiveScene().Add("Area");
    area.transform().SetPosition({-1, 1, 0});
    area.transform().SetLocalScale({2, 2, 1});
    RandomLocationTargetGenerator& generator = ActiveScene().Add<RandomLocationTargetGenerator>();
    generator.players = {player};
    generator.targetArea = area;
    generator.numOfTrials = 1000;
    world.Step(0);

    const std::vector<glm::vec3> places = generator.GenerateTargetLocations(0.1f, 2);
    ASSERT_EQ(places.size(), 2u);
    EXPECT_GE(glm::distance(places[0], places[1]), 0.5f);
    // The box reaches 0.5 to either side of -1 and a target another 0.1, so a free middle is more
    // than 0.6 away.
    for (const glm::vec3& position : places)
        EXPECT_GT(std::abs(position.x + 1), 0.6f) << position.x;
    // The area is 2 by 2 with a diagonal of about 2.83. No two places can be 9 apart, so nothing
    // comes back.
    generator.minDistanceBetweenTargets = 9;
    EXPECT_TRUE(generator.GenerateTargetLocations(0.1f, 2).empty());
}

TEST_F(Targets, AreDealtOutInEveryKindOfRound) {
    TargetTypePoolController& pool = ActiveScene().Add<TargetTypePoolController>();
    // The pool stays empty after the throw, so the next call looks for configurations again and
    // finds those added below.
    EXPECT_THROW(pool.GetNext(), std::logic_error);
    for (const State kind : {State::Normal, State::Bonus, State::Avoid})
        ActiveScene().Add("Round").Add<TargetTypeConfig>().list = {kind};
    // The second cycle starts with an empty pool and proves that it is refilled with all three.
    for (int cycle = 0; cycle < 2; ++cycle) {
        std::vector<State> dealt;
        for (int i = 0; i < 3; ++i)
            dealt.push_back(pool.GetNext()->list[0]);
        EXPECT_THAT(dealt, testing::UnorderedElementsAre(State::Normal, State::Bonus, State::Avoid));
    }
}
