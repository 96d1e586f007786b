/*
 * Steps a world through showing, waiting and hiding, and checks when the button's object is
 * active.
 */
#include "gameframework/ingame/EndGameButton.h"

#include "engine/motion/Tween.h"
#include "engine/testing/TestWorld.h"

TEST(EndGameButton, ComesWhenAskedAndGoesByItself) {
    TestWorld world;
    SceneObject& object = ActiveScene().Add("Button");
    // Has to exist before the first step, in which the button looks for it by its id.
    const auto tween =
        Animate(LocalAngleOf(object), 90, {.seconds = 0.3f, .id = "fadeButton", .isPlaying = false});
    EndGameButton& button = object.Add<EndGameButton>();
    world.Step(0);
    EXPECT_FALSE(object.IsActive());

    Forget(button.ToggleVisibility());
    world.Step(0.3f);
    EXPECT_TRUE(object.IsActive());
    // With the next step 5.1 seconds have passed since the fade, just over the interval of 5; the
    // last 0.3 are for fading out.
    world.Step(4.9f);
    EXPECT_TRUE(object.IsActive());
    world.Step(0.2f);
    world.Step(0.3f);
    EXPECT_FALSE(object.IsActive());

    // The second call takes back the first, and in ten seconds no timer may show the button again.
    Forget(button.ToggleVisibility());
    Forget(button.ToggleVisibility());
    for (int i = 0; i < 10; ++i)
        world.Step(1);
    EXPECT_FALSE(object.IsActive());

    EndGameButton& still = ActiveScene().Add("Still").Add<EndGameButton>(); // without the tween
    world.Step(0);
    Forget(still.ToggleVisibility());
    world.Step(1);
    EXPECT_FALSE(still.object().IsActive());
}
