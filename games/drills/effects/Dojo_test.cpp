/*
 * Loads the whole scene and moves a tagged sphere onto the ninja and the bag, then waits for the
 * ninja to strike the gong by himself.
 */
#include "games/drills/effects/Dojo.h"

#include "engine/motion/Animator.h"
#include "engine/physics3d/Collider3D.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/drills/effects/Props.h"

struct DojoScene : TestGameScene {
    DojoScene() : TestGameScene(AddDojo) {}
};

TEST_F(DojoScene, AnswersTheHandsOfAPlayer) {
    LeaveOutDetection();
    Load("Dojo");
    SceneObject& hand = ActiveScene().Add("TestHand");
    hand.tag = "PlayerHand";
    hand.Add<Collider3D>().shape = Shape3D::Sphere(0.1f);
    const auto touch = [&](const SceneObject& thing) {
        hand.transform().SetPosition(thing.transform().position());
        person.Wait(0.1f);
        // The hand goes far out of reach again, so that it enters the next thing anew.
        hand.transform().SetPosition({0, 9, 0});
        person.Wait(0.1f);
    };
    const SceneObject& ninja = Find<KungfuNinja>()->object();
    touch(ninja);
    EXPECT_EQ(ninja.Find<Animator>()->currentState(), "Hit");
    touch(Find<ToonEffect>()->object());
    EXPECT_TRUE(ActiveScene().FindNamed("Impact"));

    // The bag's burst must be gone first; otherwise it would pass for the gong's. The ninja
    // punches every 3 seconds, so waiting that long is enough.
    person.Wait(1);
    EXPECT_FALSE(ActiveScene().FindNamed("Impact"));
    EXPECT_TRUE(person.WaitAtMost(3, [] { return bool(ActiveScene().FindNamed("Impact")); })); // the gong
}
