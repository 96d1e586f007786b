#include "engine/input/Input.h"

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

class InputTest : public testing::Test {
protected:
    // What a component sees in its frame.
    static std::string StateOf(Key key) {
        return std::string(WentDown(key) ? "down " : "") + (IsHeld(key) ? "held " : "")
            + (WentUp(key) ? "up " : "");
    }

    TestWorld world;
    TestInput input;
};

TEST_F(InputTest, AKeyGoesDownIsHeldAndGoesUpEachInItsFrame) {
    input.Press(Key::Space);
    EXPECT_EQ(StateOf(Key::Space), ""); // not before the next frame
    std::vector<std::string> seen;
    for (int frame = 0; frame < 5; ++frame) {
        if (frame == 2)
            input.Release(KeyNamed("space"));
        world.Step(0.1f);
        seen.push_back(StateOf(Key::Space) + (AnyKeyWentDown() ? "any" : ""));
    }
    EXPECT_THAT(seen, testing::ElementsAre("down held any", "held ", "up ", "", ""));
}

TEST_F(InputTest, WhatIsTappedBetweenTwoFramesIsHeldInOne) {
    for (int tap = 0; tap < 2; ++tap) {
        input.Press(Key::J);
        input.Release(Key::J);
    }
    input.Press();
    input.MovePointer({30, 40});
    input.Release();
    std::vector<std::string> keys;
    std::vector<bool> buttons;
    for (int frame = 0; frame < 6; ++frame) {
        world.Step(0.1f);
        keys.push_back(StateOf(Key::J));
        buttons.push_back(IsHeld(PointerButton::Left));
    }
    EXPECT_THAT(keys, testing::ElementsAre("down held ", "up ", "down held ", "up ", "", ""));
    EXPECT_THAT(buttons, testing::ElementsAre(false, false, false, true, false, false)); // in their order
}

TEST_F(InputTest, KeysAreKnownByTheirNames) {
    EXPECT_EQ(KeyNamed("a"), Key::A);
    EXPECT_EQ(KeyNamed("9"), Key::Digit9);
    EXPECT_EQ(KeyNamed("f12"), Key::F12);
    EXPECT_EQ(KeyNamed("joystick button 0"), Key::JoystickButton0);
    EXPECT_THROW(KeyNamed("any"), std::invalid_argument);
}

TEST_F(InputTest, WhatIsTypedIsNoCommandForOthers) {
    Input::Current().SetTyping(true);
    input.Press(Key::R);
    input.Press(Key::Escape);
    input.Press(Key::LeftAlt);
    world.Step(0.1f);
    EXPECT_EQ(StateOf(Key::R), "");
    EXPECT_EQ(StateOf(Key::Escape), "");
    EXPECT_EQ(StateOf(Key::LeftAlt), "down held ");

    // The key that ends the typing still belongs to it.
    input.Press(Key::Return);
    Input::Current().happened.Subscribe(
        world.lifetime(), [](const InputEvent&) { Input::Current().SetTyping(false); });
    world.Step(0.1f);
    EXPECT_EQ(StateOf(Key::Return), "");
    world.Step(0.1f);
    EXPECT_EQ(StateOf(Key::Return), "held ");
}

TEST_F(InputTest, AFingerGoesThroughItsPhasesHoweverShortTheTouch) {
    input.Touch(0, TouchPhase::Began, {10, 20});
    input.Touch(1, TouchPhase::Began, {50, 20});
    input.Touch(0, TouchPhase::Moved, {12, 20});
    input.Touch(0, TouchPhase::Ended, {14, 20});
    std::vector<std::vector<TouchPhase>> phases;
    std::vector<bool> isPressed;
    for (int frame = 0; frame < 3; ++frame) {
        world.Step(0.1f);
        phases.emplace_back();
        for (const Touch& touch : ScreenTouches())
            phases.back().push_back(touch.phase);
        isPressed.push_back(IsHeld(PointerButton::Left)); // the first finger is the pointer, too
    }
    using enum TouchPhase;
    EXPECT_EQ(
        phases, (std::vector<std::vector<TouchPhase>> {{Began, Began}, {Ended, Stationary}, {Stationary}}));
    EXPECT_THAT(isPressed, testing::ElementsAre(true, false, false));
    EXPECT_EQ(PointerPosition(), glm::vec2(14, 20));
}
