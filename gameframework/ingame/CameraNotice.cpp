#include "gameframework/ingame/CameraNotice.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/core/Names.h"
#include "engine/core/World.h"
#include "engine/device/Permissions.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/FocusScope.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/GameControlView.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

namespace {

constexpr int aboveTheGameScreens = 100;
constexpr float widestText = 1500;

class NamedControls : public Component {
public:
    std::vector<Control> controls;
};

class NeededPoses : public Component {
public:
    double perSecond = 0;
};

class CameraNotice : public Component {
public:
    Ref<CvDetectionManager> detection;
    std::function<bool()> isSettingUp;
    Place place;
    Pill pill;

protected:
    void OnFrame() override {
        if (IntroducesDrawnPlayer())
            detection->cameraFrameProvider->LookForNewCamera();
        const std::string_view key = IsStopButtonShown() ? "" : KeyOfText();
        pill.surface->object().SetActive(!key.empty());
        if (key != shownKey_ && !key.empty())
            pill.label->Follow(Localized(std::string(key)));
        shownKey_ = key;
        ShowControls(key.empty() ? std::vector<Control>() : WantedControls());
    }

private:
    // It has the same place.
    static bool IsStopButtonShown() {
        const Ref<FocusScope> front = FocusScope::Front();
        const Ref<GameControlView> controls =
            front ? front->object().Find<GameControlView>() : Ref<GameControlView>();
        return controls && controls->overlay->object().IsActive();
    }

    const CameraDevice* Camera() const {
        const bool hasProvider = detection && detection->cameraFrameProvider;
        return hasProvider ? detection->cameraFrameProvider->camera().get() : nullptr;
    }

    // One that may not be used isn't even opened.
    CameraState StateOfCamera() const {
        if (Camera())
            return Camera()->state.value();
        const bool isPermitted = World::Current().services.Get<Permissions>().IsGranted(Permission::Camera);
        return isPermitted ? CameraState::Stopped : CameraState::Forbidden;
    }

    bool IntroducesDrawnPlayer() const {
        const auto* drawn = dynamic_cast<const VirtualCamera*>(Camera());
        return drawn && drawn->guide() == PlayerGuide::Pointer && isSettingUp();
    }

    std::string_view KeyOfText() const {
        if (IntroducesDrawnPlayer())
            return World::Current().services.Get<Cameras>().isChosen() ? "camera_drawn" : "camera_stand_in";
        switch (StateOfCamera()) {
        case CameraState::Missing:
            return "camera_missing";
        case CameraState::Busy:
            return "camera_busy";
        case CameraState::Forbidden:
            return "camera_forbidden";
        case CameraState::Unsuitable:
            return "camera_unsuitable";
        default:
            return IsDeviceTooSlow() ? "camera_slow_device" : "";
        }
    }

    bool IsDeviceTooSlow() const {
        if (!isSettingUp() || World::Current().services.Get<Cameras>().isDemo())
            return false;
        const Ref<NeededPoses> needed = World::Current().scenes.root().FindInChildren<NeededPoses>();
        const auto check = PlayerPrefsStore::poseDetectionTestResultToSelect();
        return needed && check && check->averageFPS < needed->perSecond;
    }

    std::vector<Control> WantedControls() const {
        if (!IntroducesDrawnPlayer())
            return {};
        const Ref<NamedControls> named = World::Current().scenes.root().FindInChildren<NamedControls>();
        return named ? named->controls : std::vector<Control>();
    }

    void ShowControls(const std::vector<Control>& controls) {
        if (controls == shownControls_)
            return;
        shownControls_ = controls;
        if (row_)
            row_->object().Destroy();
        Place above = place;
        above.position.y += Look::roundButtonSize + Look::gap / 2;
        row_ = AddRow(object(), {.spacing = Look::gap / 2, .place = above});
        for (const Control control : controls)
            AddPill(*row_,
                {.text = Localized("control_" + std::string(NameOf(control))),
                    .color = Look::ink,
                    .background = white});
    }

    std::string_view shownKey_;
    std::vector<Control> shownControls_;
    Ref<LineLayout> row_;
};

} // namespace

void AddCameraNotice(SceneObject& parent, ARGameCore& core, const Place& place) {
    const auto isSettingUp = [core = Ref<ARGameCore>(core)] {
        return core && core->state.value() == ARGameCore::GameState::Setup;
    };
    AddCameraNotice(parent, *core.detectionManager, isSettingUp, place);
}

void AddCameraNotice(SceneObject& parent, CvDetectionManager& detection, std::function<bool()> isSettingUp,
    const Place& place) {
    Canvas& screen = AddScreen(parent, {.name = "CameraNotice", .order = aboveTheGameScreens});
    screen.object().Add<CameraNotice>([&](CameraNotice& notice) {
        notice.detection = detection;
        notice.isSettingUp = std::move(isSettingUp);
        notice.place = place;
        notice.pill = AddPill(screen,
            {.text = "",
                .icon = "camera",
                .size = Look::bodyText,
                .color = Look::ink,
                .background = white,
                .height = Look::roundButtonSize,
                .inside = Look::buttonGap,
                .wrapWidth = widestText,
                .place = place});
    });
}

void NameControls(SceneObject& game, std::vector<Control> controls) {
    game.Add<NamedControls>().controls = std::move(controls);
}

void NeedPoses(SceneObject& game, double perSecond) { game.Add<NeededPoses>().perSecond = perSecond; }
