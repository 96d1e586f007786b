/*
 * Checks two props in a bare world without the scene around them: that a ToonEffect heeds the tag
 * of what enters and removes its effect, and that the paw's animation follows the joystick instead
 * of the clock.
 */
#include "games/drills/effects/Props.h"

#include "engine/motion/Animator.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/testing/TestWorld.h"
#include "gameframework/kit/body/JoystickController.h"
#include "games/drills/effects/ScreenEffectTriggers.h"

TEST(ToonEffect, AnswersOnlyHandsAndClearsUp) {
    TestWorld world;
    ActiveScene().Add("Bag", [](SceneObject& bag) {
        bag.Add<Collider3D>();
        bag.Add<ToonEffect>().myVFX = {"Effect", [](SceneObject& effect) -> SceneObject& { return effect; }};
    });
    // The foot has to come first, as the effect of the hand would still be there when the foot is
    // checked.
    for (const std::string tag : {"Foot", "PlayerHand"}) {
        SceneObject& limb = ActiveScene().Add("Limb");
        limb.tag = tag;
        limb.Add<Collider3D>();
        world.Step(0.1f);
        EXPECT_EQ(bool(ActiveScene().FindNamed("Effect")), tag == "PlayerHand");
    }
    // These steps make 5.2 seconds, just more than the 5 that an effect lasts.
    for (int i = 0; i < 52; ++i)
        world.Step(0.1f);
    EXPECT_FALSE(ActiveScene().FindNamed("Effect"));
}

TEST(Pseudo3DPawController, HoldsItsAnimationWhereTheJoystickIs) {
    TestWorld world;
    SceneObject& object = ActiveScene().Add("Paw");
    Animator& animator = object.Add<Animator>([](Animator& added) { added.states = {{{.name = "Swipe"}}}; });
    JoystickController& joystick = object.Add<JoystickController>();
    // A disabled joystick does not overwrite the values set below.
    joystick.SetEnabled(false);
    Pseudo3DPawController& paw = object.Add<Pseudo3DPawController>();
    paw.animator = animator;
    paw.joystickController = joystick;
    // The value -1 loses its sign and is then held at 0.99, short of the end.
    for (const auto& [value, fraction] : {std::pair(0.4f, 0.4f), std::pair(-1.f, 0.99f)}) {
        joystick.joystickValue.y = value;
        world.Step(0.2f);
        EXPECT_NEAR(animator.fraction(), fraction, 1e-4);
    }
}
