/*
 * Sends an object along a path by command, stops halfway to look, and rewinds it.
 */
#include "foundation/ui/widgets/TweenPathFeedback.h"

#include "engine/testing/TestWorld.h"

TEST(TweenPathFeedback, SendsAnObjectAlongItsPathAndBack) {
    TestWorld world;
    SceneObject& object = ActiveScene().Add("Walker");
    TweenPathFeedback feedback;
    feedback.target = object.Add<TweenPath>([](TweenPath& path) {
        // The object shall move only because of the feedback.
        path.playsWhenCreated = false;
        path.waypoints = {{1, 0, 0}, {1, 3, 0}};
        path.options = {.seconds = 4, .easing = Easing::Linear};
    });
    feedback.Play({object, {}});
    world.Step(2);
    // The way is 1 + 3 long and takes 4 seconds, so after 2 it has passed the corner by 1.
    EXPECT_EQ(object.transform().localPosition(), glm::vec3(1, 1, 0));
    feedback.mode = TweenCommand::Rewind;
    feedback.Play({object, {}});
    EXPECT_EQ(object.transform().localPosition(), glm::vec3(0));
}
