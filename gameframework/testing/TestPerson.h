#pragma once

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/Threads.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/networks/MlProcessorUtils.h"

#include <fmt/format.h>

// Uses the application as people do: reads what is on the screen, taps it, and moves before the camera. What
// there was to be seen is saved, once a second, if ZUMALO_PICTURES names a folder.
class TestPerson {
public:
    explicit TestPerson(TestWorld& world) : world_(world) {
        MlProcessorUtils::settings().networkThreads = 1; // on a busy machine, two would wait for each other
        world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(512, 288))});
    }

    TestInput input;
    float frameSeconds = 1.0f / 15; // each frame brings a pose

    template <class T> static Ref<T> Find() { return World::Current().scenes.root().FindInChildren<T>(); }

    static bool IsIn(ARGameCore::GameState state) {
        const Ref<ARGameCore> core = Find<ARGameCore>();
        return core && core->state.value() == state;
    }

    static bool IsPlaying() { return IsIn(ARGameCore::GameState::Playing); }

    // The game waits until the player was looked for in the camera's picture, however slow the machine is.
    void WaitForFrame() {
        world_.Step(frameSeconds);
        WaitForWorkers();
        SavePicture();
    }

    void Wait(float seconds) {
        for (float waited = 0; waited < seconds; waited += frameSeconds)
            WaitForFrame();
    }

    // For what the game itself brings about, within so many seconds of its own.
    bool WaitAtMost(float seconds, const std::function<bool()>& condition) {
        for (float waited = 0; waited < seconds && !condition(); waited += frameSeconds)
            WaitForFrame();
        return condition();
    }

    // Other processes and threads may need longer than a frame.
    bool WaitUntil(const std::function<bool()>& condition) {
        for (TestDeadline deadline; !condition() && !deadline.HasPassed();) {
            WaitForFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }

    // The button with that text or name, if it can be seen and a tap in its middle would reach it.
    static Ref<Button> FindButton(std::string_view text) {
        Interface::Current().LayOutCanvases();
        for (const Ref<Button>& button : World::Current().scenes.root().FindAllInChildren<Button>()) {
            const bool isWanted =
                button->object().name == text || (button->label && button->label->text() == text);
            if (isWanted && button->CanBeUsed() && IsVisible(button->object()) && IsInFront(button->object()))
                return button;
        }
        return {};
    }

    // Waits for the button, and taps it.
    void Tap(std::string_view text) {
        Ref<Button> button;
        ASSERT_TRUE(WaitUntil([&] { return bool(button = FindButton(text)); })) << "No button " << text;
        input.Tap(button->object());
    }

    // With its tiles in front. In the test of a game, an empty scene stands for it.
    static bool IsAtHome() {
        if (ActiveScene().name != "HomeUIScene")
            return false;
        const Ref<ViewManager> views = ViewManager::GetTopViewManager();
        return !views || (!views->viewStack.empty() && views->topView()->object().FindInChildren<GameTile>());
    }

    // Leaves whatever is open, by what the screens offer.
    bool GoHome() {
        for (int step = 0; step < 150 && !StaysAtHome(); ++step) {
            if (!TapWayOut())
                AskForButtons();
            WaitAtMost(0.5f, IsAtHome);
        }
        return IsAtHome();
    }

    // Which begins with the first home screen. How busy this machine is shall not decide what can be played.
    void PassSpeedCheck() {
        const auto result = [] { return PlayerPrefsStore::poseDetectionTestResultToSelect(); };
        ASSERT_TRUE(WaitUntil([&] { return result().has_value(); }));
        PlayerPrefsStore::SetPoseDetectionTestResultToSelect(
            PoseDetectionTestResult {.modelName = result()->modelName, .averageFPS = 60});
    }

private:
    // The last tap may have come late, and open a game there.
    bool StaysAtHome() {
        return IsAtHome() && !WaitAtMost(1, [] { return !IsAtHome(); });
    }

    // A question has its answers on the left and on the right, and either may be the way out.
    bool TapWayOut() {
        const bool isRightFirst = Rng().Below(2) == 0;
        for (const char* name :
            {isRightFirst ? "Right" : "Left", isRightFirst ? "Left" : "Right", "Stop", "Exit", "close",
                "Close", "Back", "back", "Home", "home", "Skip", "Let's go", "Got it", "All right"})
            if (const Ref<Button> button = FindButton(name)) {
                input.Tap(button->object());
                return true;
            }
        return false;
    }

    // A game and a video show theirs at a tap. Other screens are left with a key.
    void AskForButtons() {
        if (Rng().Below(2) == 0)
            input.Tap(glm::vec2(Screen::Current().size()) * glm::vec2(0.02f, 0.4f));
        else
            input.Tap(Key::Escape);
    }

    static bool IsVisible(const SceneObject& element) {
        float opacity = 1;
        for (const SceneObject* object = &element; object; object = object->parent())
            if (const Ref<GroupOpacity> group = object->Find<GroupOpacity>())
                opacity *= group->alpha;
        return opacity > 0.9f;
    }

    static bool IsInFront(const SceneObject& element) {
        const glm::vec2 middle = element.Find<Button>()->rectangle().screenCenter();
        const Ref<SceneObject> hit = Interface::Current().ObjectAt(middle);
        return hit && hit->IsWithin(element);
    }

    void SavePicture() {
        static const char* folder = std::getenv("ZUMALO_PICTURES");
        if (!folder || Now().gameSeconds() < nextPictureSeconds_)
            return;
        nextPictureSeconds_ = Now().gameSeconds() + 1;
        Screen::Current().Screenshot().Save(fmt::format("{}/{:07.2f}.png", folder, Now().gameSeconds()));
    }

    TestWorld& world_;
    double nextPictureSeconds_ = 0;
};
