#pragma once

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/render/Screen.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/FrameInformation.h"

#include <fmt/format.h>

// Uses the application as people do: reads what is on the screen, taps it, and moves before the camera. What
// there was to be seen is saved, once a second, if ZUMALO_PICTURES names a folder.
class TestPerson {
public:
    explicit TestPerson(TestWorld& world) : world_(world) {
        world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(512, 288))});
    }

    TestInput input;

    template <class T> static Ref<T> Find() { return World::Current().scenes.root().FindInChildren<T>(); }

    static bool IsIn(ARGameCore::GameState state) {
        const Ref<ARGameCore> core = Find<ARGameCore>();
        return core && core->state.value() == state;
    }

    static bool IsPlaying() { return IsIn(ARGameCore::GameState::Playing); }

    // In play, the game waits until the player was found in the camera's picture, however slow the machine
    // is.
    void WaitForFrame() {
        FollowDetection();
        const int picturesBefore = pictures_, posesBefore = poses_;
        world_.Step(frameSeconds);
        const bool isLookedFor = pictures_ > picturesBefore && posesBefore > 0;
        for (int i = 0; i < 1000 && isLookedFor && poses_ == posesBefore && IsPlaying(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            world_.Step(0);
        }
        SavePicture();
    }

    // Other processes and threads may need longer than a frame.
    bool WaitUntil(const std::function<bool()>& condition) {
        for (int i = 0; i < 10'000 && !condition(); ++i) {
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

    // Which begins with the first home screen. How busy this machine is shall not decide what can be played.
    void PassSpeedCheck() {
        const auto result = [] { return PlayerPrefsStore::poseDetectionTestResultToSelect(); };
        ASSERT_TRUE(WaitUntil([&] { return result().has_value(); }));
        PlayerPrefsStore::SetPoseDetectionTestResultToSelect(
            PoseDetectionTestResult {.modelName = result()->modelName, .averageFPS = 60});
    }

private:
    static constexpr float frameSeconds = 1.0f / 15;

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

    void FollowDetection() {
        const Ref<CvDetectionManager> detection = Find<CvDetectionManager>();
        if (!detection || detection == detection_)
            return;
        detection_ = detection;
        pictures_ = poses_ = 0;
        detection->captureCameraFrame.Subscribe(*detection, [this](const FrameInformation&) { ++pictures_; });
        detection->capturePoseDetection.Subscribe(*detection, [this](const PoseDetection&) { ++poses_; });
    }

    void SavePicture() {
        static const char* folder = std::getenv("ZUMALO_PICTURES");
        if (!folder || Now().gameSeconds() < nextPictureSeconds_)
            return;
        nextPictureSeconds_ = Now().gameSeconds() + 1;
        Screen::Current().Screenshot().Save(fmt::format("{}/{:07.2f}.png", folder, Now().gameSeconds()));
    }

    TestWorld& world_;
    Ref<CvDetectionManager> detection_; // of the present scene
    int pictures_ = 0;
    int poses_ = 0;
    double nextPictureSeconds_ = 0;
};
