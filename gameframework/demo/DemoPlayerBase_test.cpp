/*
 * Runs demo players with their drawn bodies in a test world. Toucher reaches for its own object
 * once it has noticed it, and Wait advances the world and the bodies together, so the tests can
 * compare where hands, hips and feet arrive and how soon.
 */
#include "gameframework/demo/DemoPlayerBase.h"

#include "engine/camera/VirtualPlayers.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/UIRectangle.h"

namespace {

// Touches the object that it is on.
class Toucher : public DemoPlayerBase {
public:
    int framesReady = 0;

protected:
    void GetReady() override { ++framesReady; }
    void Play() override {
        if (HasNoticed(*this))
            Reach(transform().position());
    }
};

class DemoPlayerBaseTest : public testing::Test {
protected:
    Toucher& AddToucher(glm::vec2 position) {
        SceneObject& object = ActiveScene().Add("Target");
        object.transform().SetLocalPosition({position, 0});
        return object.Add<Toucher>();
    }

    void Wait(float seconds) {
        for (int frame = 0; frame < int(seconds * 30); ++frame) {
            // The world goes first, so that orders given in a frame move the bodies in the same
            // frame. Wait(2) makes 60 frames.
            world.Step(1 / 30.0f);
            for (int i = 0; i < VirtualPlayers::Current().count(); ++i)
                VirtualPlayers::Current()[i].Step(1 / 30.0f);
        }
    }

    using Side = virtualplayer::Side;
    TestWorld world;
};

} // namespace

TEST_F(DemoPlayerBaseTest, EachWaitsForItsPlayerAndReachesWithTheNearHand) {
    const glm::vec2 left(-1.3f, 1.4f), right(1.3f, 1);
    const Toucher& first = AddToucher(left);
    Toucher& second = AddToucher(right);
    second.playerIndex = 1;
    Wait(0.1f);
    VirtualPlayers::Current().Expect(2);
    Wait(2);
    // The left one of two stands at 0.75 of the mirrored picture: 1.78 - 0.75 * 3.56 = -0.89.
    EXPECT_NEAR(first.HomeX(), -0.89f, 0.01f);
    EXPECT_LT(glm::distance(first.Hand(Side::Left), left), 0.04f);
    EXPECT_LT(glm::distance(second.Hand(Side::Right), right), 0.04f);
}

TEST_F(DemoPlayerBaseTest, FindsItsWayInAnyPicture) {
    // Toucher's Play is then not called, so only the test tells the body where to go.
    DemoSkill::Shared() = DemoSkill::StandingStill();
    SceneObject& frame = ActiveScene().Add("Frame");
    UIRectangle::On(frame).SetSize({16, 9});
    Toucher& player = AddToucher({});
    player.videoFrame = UIRectangle::On(frame);
    Wait(0.1f);
    player.WalkTo(4);
    Wait(3);
    EXPECT_NEAR(player.Hips().x, 4, 0.1f);
    // The picture is mirrored: in a frame from -8 to 8, x = 4 lies at (8 - 4) / 16 = 0.25.
    EXPECT_NEAR(player.body().Nose().x, 0.25f, 0.02f);
    EXPECT_LT(player.Foot(Side::Left).y, -3);
}

TEST_F(DemoPlayerBaseTest, SkillDecidesHowSoonATargetIsHit) {
    const auto secondsToHit = [&](const DemoSkill& skill) {
        const glm::vec2 target(0.7f, 1.5f);
        Toucher& player = AddToucher(target);
        DemoSkill::Shared() = skill;
        float seconds = 0;
        // A Beginner's aim is off by at most 0.14 on each axis, 0.198 in all, so a hit within 0.2
        // stays possible.
        for (; seconds < 4 && glm::distance(player.Hand(Side::Right), target) > 0.2f; seconds += 0.1f)
            Wait(0.1f);
        EXPECT_GT(player.framesReady, 0);
        // Gives the hand time to leave the target, or the next skill could seem to hit at once.
        player.body().Relax();
        player.object().DestroyNow();
        Wait(2);
        return seconds;
    };
    EXPECT_LT(secondsToHit(DemoSkill::Good()), 0.8f);
    EXPECT_NEAR(secondsToHit(DemoSkill::Beginner()), 1.6f, 0.5f);
    EXPECT_GE(secondsToHit(DemoSkill::StandingStill()), 4);
}
