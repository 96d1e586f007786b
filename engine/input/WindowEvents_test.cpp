#include "engine/input/DroppedFiles.h"
#include "engine/input/Input.h"
#include "engine/input/WindowEvents.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestWorld.h"

#include <SDL.h>

class WindowEventsTest : public testing::Test {
protected:
    WindowEventsTest() {
        Screen::Current().EnsureOpen();
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
        Input::Current().ReadWindow();
    }

    void Send(SDL_Event event) {
        SDL_PushEvent(&event);
        world.Step(0.02f);
    }

    static SDL_Event KeyDown(SDL_Scancode place, SDL_Keycode symbol) {
        SDL_Event event {};
        event.type = SDL_KEYDOWN;
        event.key.keysym.scancode = place;
        event.key.keysym.sym = symbol;
        return event;
    }

    TestWorld world;
};

TEST_F(WindowEventsTest, KeysOfAllKeyboardsAndRemotesAreUnderstood) {
    constexpr SDL_Keycode cyrillicLetter = 0x439;
    const struct {
        SDL_Scancode place;
        SDL_Keycode symbol;
        Key key;
    } cases[] {
        {SDL_SCANCODE_Q, SDLK_a, Key::A}, // a French keyboard
        {SDL_SCANCODE_Q, cyrillicLetter, Key::Q},
        {SDL_SCANCODE_1, SDLK_AMPERSAND, Key::Digit1},
        {SDL_SCANCODE_0, SDLK_0, Key::Digit0},
        {SDL_SCANCODE_F12, SDLK_F12, Key::F12},
        {SDL_SCANCODE_SELECT, SDLK_SELECT, Key::Return},
        {SDL_SCANCODE_AC_BACK, SDLK_AC_BACK, Key::Escape},
    };
    for (const auto& [place, symbol, key] : cases) {
        Send(KeyDown(place, symbol));
        EXPECT_TRUE(WentDown(key)) << int(key);
    }
    SDL_Event pad {};
    pad.type = SDL_CONTROLLERBUTTONDOWN;
    pad.cbutton.button = SDL_CONTROLLER_BUTTON_A;
    Send(pad);
    EXPECT_TRUE(WentDown(Key::JoystickButton0));
}

TEST_F(WindowEventsTest, PointsAreCountedFromTheLowerLeft) {
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    const glm::vec2 size = Screen::Current().size();
    SDL_Event mouse {};
    mouse.type = SDL_MOUSEBUTTONDOWN;
    mouse.button.windowID = SDL_GetWindowID(window);
    mouse.button.button = SDL_BUTTON_LEFT;
    mouse.button.x = 30;
    mouse.button.y = 10;
    Send(mouse);
    EXPECT_TRUE(WentDown(PointerButton::Left));
    EXPECT_EQ(PointerPosition(), glm::vec2(30, size.y - 10));

    SDL_Event finger {};
    finger.type = SDL_FINGERDOWN;
    finger.tfinger.windowID = SDL_GetWindowID(window);
    finger.tfinger.fingerId = 4711;
    finger.tfinger.x = 0.25f;
    finger.tfinger.y = 0.25f;
    Send(finger);
    ASSERT_EQ(ScreenTouches().size(), 1u);
    EXPECT_EQ(ScreenTouches()[0].finger, 0);
    EXPECT_LT(glm::distance(ScreenTouches()[0].position, size * glm::vec2(0.25f, 0.75f)), 1);
}

TEST_F(WindowEventsTest, AStickThatNobodyTouchesDoesNothing) {
    const auto push = [this](SDL_GameControllerAxis axis, int value) {
        SDL_Event event {};
        event.type = SDL_CONTROLLERAXISMOTION;
        event.caxis.axis = axis;
        event.caxis.value = Sint16(value);
        Send(event);
    };
    push(SDL_CONTROLLER_AXIS_LEFTX, 3277);
    push(SDL_CONTROLLER_AXIS_LEFTY, -3277);
    EXPECT_EQ(HorizontalAxis(), 0);
    EXPECT_EQ(VerticalAxis(), 0);
    push(SDL_CONTROLLER_AXIS_LEFTX, 8000); // a gentle push
    EXPECT_GT(HorizontalAxis(), 0);
    EXPECT_LT(HorizontalAxis(), 0.1f);
    push(SDL_CONTROLLER_AXIS_LEFTX, -32768);
    push(SDL_CONTROLLER_AXIS_LEFTY, -32768);
    EXPECT_EQ(HorizontalAxis(), -1);
    EXPECT_EQ(VerticalAxis(), 1);
}

TEST_F(WindowEventsTest, TheArrowIsHiddenWhileTheMouseRests) {
    const auto isShown = [] { return SDL_ShowCursor(SDL_QUERY) == SDL_ENABLE; };
    SDL_Event motion {};
    motion.type = SDL_MOUSEMOTION;
    Send(motion);
    world.Step(2);
    EXPECT_TRUE(isShown());
    world.Step(2);
    EXPECT_FALSE(isShown());
    Send(motion);
    EXPECT_TRUE(isShown());
}

TEST_F(WindowEventsTest, TheApplicationHearsOfFocusAndEnd) {
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Send(event);
    EXPECT_FALSE(world.application.HasFocus());
    event.type = SDL_QUIT;
    Send(event);
    EXPECT_TRUE(world.application.MayEnd());
}

TEST(DroppedFiles, ComeTogetherWhenTheirDropIsComplete) {
    TestWorld world;
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    std::vector<std::vector<std::filesystem::path>> drops;
    DroppedFiles::Current().dropped.Subscribe(
        world.lifetime(), [&](auto files, auto) { drops.push_back(files); });
    for (const char* file : {"/a.osu", "/b", static_cast<const char*>(nullptr)}) {
        SDL_Event event {};
        event.drop.type = file ? SDL_DROPFILE : SDL_DROPCOMPLETE;
        event.drop.file = file ? SDL_strdup(file) : nullptr;
        SDL_PushEvent(&event);
    }
    PostWindowEvents(Input::Current());
    EXPECT_EQ(drops, (decltype(drops) {{"/a.osu", "/b"}}));
}
