/*
 * Decides anew in each frame which of two texts, if any, stands at the notice's place: a pill that
 * names the camera's trouble, or lines that introduce a drawn player. The choice depends on the
 * camera's state, on whether the game is setting up, and on what the view in front shows there.
 * What a game says about its controls and needed speed lies in small components on its own
 * objects, which the notice looks up in the whole scene. Both texts remember what they show and
 * are only rebuilt when that changes.
 */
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
#include "gameframework/ingame/setup/CountdownDisc.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

namespace {

// Larger than the liftedOrder of 10 in CameraGameUIManager, so that screens lifted by that much
// stay below the notice.
constexpr int aboveTheGameScreens = 100;
constexpr float widestText = 1500;
constexpr float lineGap = Look::gap / 2;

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
    // At most one of the two texts shows, since the trouble needs isIntroducing to be false and
    // the introduction needs it to be true. An empty key or list takes a text away, so both are
    // called in each frame, also when there is nothing to say.
    void OnFrame() override {
        const bool isIntroducing = IntroducesDrawnPlayer();
        // A camera is only found through a detection manager and its provider, so both can be used
        // after this check. The flag is written in each frame and thus falls back to false as soon
        // as the set-up ends.
        if (Camera())
            detection->cameraFrameProvider->triesOthers = isIntroducing;
        const bool isPlaceFree = !IsStopButtonShown();
        ShowTrouble(isPlaceFree && !isIntroducing ? KeyOfTrouble() : "");
        ShowIntroduction(
            isPlaceFree && isIntroducing && !IsGoShown() ? Introduction() : std::vector<std::string>());
    }

private:
    template <class T> static Ref<T> FrontView() {
        const Ref<FocusScope> front = FocusScope::Front();
        return front ? front->object().Find<T>() : Ref<T>();
    }

    // It has the same place.
    static bool IsStopButtonShown() {
        const Ref<GameControlView> controls = FrontView<GameControlView>();
        return controls && controls->overlay->object().IsActive();
    }

    // The countdown leaves room below it, but not its last word, which stays while its view closes.
    bool IsGoShown() {
        // The disc is remembered from the last set-up view seen in front. When that view is
        // closing and no longer found, the remembered disc still tells whether its last word
        // shows.
        if (const Ref<GameSetupView> setup = FrontView<GameSetupView>())
            countdown_ = setup->countdownDisc;
        return countdown_ && countdown_->isShowingGo();
    }

    const CameraDevice* Camera() const {
        const bool hasProvider = detection && detection->cameraFrameProvider;
        return hasProvider ? detection->cameraFrameProvider->camera().get() : nullptr;
    }

    // One that may not be used isn't even opened.
    CameraState StateOfCamera() const {
        if (Camera())
            return Camera()->state.value();
        // Without a camera only a refused permission is worth a text; otherwise the state is
        // Stopped, for which KeyOfTrouble has none.
        const bool isPermitted = World::Current().services.Get<Permissions>().IsGranted(Permission::Camera);
        return isPermitted ? CameraState::Stopped : CameraState::Forbidden;
    }

    bool IntroducesDrawnPlayer() const {
        // A missing camera and a real one both give null here, so only a virtual camera led by the
        // pointer is introduced.
        const auto* drawn = dynamic_cast<const VirtualCamera*>(Camera());
        return drawn && drawn->guide() == PlayerGuide::Pointer && isSettingUp();
    }

    std::string_view KeyOfTrouble() const {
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
        // No warning comes without a NeededPoses component or without a stored speed check. The
        // comparison is strict: with 8 needed, a device that reached 7.9 is warned about and one
        // that reached 8 is not.
        const Ref<NeededPoses> needed = World::Current().scenes.root().FindInChildren<NeededPoses>();
        const auto check = PlayerPrefsStore::poseDetectionTestResultToSelect();
        return needed && check && check->averageFPS < needed->perSecond;
    }

    void ShowTrouble(std::string_view key) {
        pill.surface->object().SetActive(!key.empty());
        // The label is left alone while the key stays the same, and also when the pill is hidden.
        // After an empty key the next trouble sets the text again, even if it is the same as
        // before.
        if (key != shownTrouble_ && !key.empty())
            pill.label->Follow(Localized(std::string(key)));
        shownTrouble_ = key;
    }

    // The keys of its texts: who moves the drawn player, then how.
    static std::vector<std::string> Introduction() {
        // The first key is there in any case, so the list is never empty. A game that named Walk
        // and Jump gets three keys: the opening one and one for each control, in the order the
        // game gave.
        const bool isChosen = World::Current().services.Get<Cameras>().isChosen();
        std::vector<std::string> keys {isChosen ? "camera_drawn" : "camera_stand_in"};
        if (const Ref<NamedControls> named = World::Current().scenes.root().FindInChildren<NamedControls>())
            for (const Control control : named->controls)
                keys.push_back("control_" + std::string(NameOf(control)));
        return keys;
    }

    static void AddLine(LineLayout& parent, const std::string& key, const std::string& icon = "") {
        AddPill(parent, {.text = Localized(key), .icon = icon, .color = Look::ink, .background = white});
    }

    // Small, for it is read from near, by somebody at the mouse.
    void ShowIntroduction(const std::vector<std::string>& keys) {
        if (keys == shownIntroduction_)
            return;
        // Noted before the early return below, so that an empty list also counts as shown and the
        // old lines are destroyed only once.
        shownIntroduction_ = keys;
        if (lines_)
            lines_->object().Destroy();
        if (keys.empty())
            return;
        lines_ = AddColumn(object(), {.spacing = lineGap, .place = place});
        AddLine(*lines_, keys.front(), "camera");
        // Without named controls the introduction is the single line above, and no empty row is
        // added below it.
        if (keys.size() == 1)
            return;
        LineLayout& controls = AddRow(*lines_, {.spacing = lineGap});
        for (std::size_t i = 1; i < keys.size(); ++i)
            AddLine(controls, keys[i]);
    }

    // Kept without a copy, which works because the keys are string literals. A key put together at
    // run time would have to be stored as a string.
    std::string_view shownTrouble_;
    std::vector<std::string> shownIntroduction_;
    Ref<LineLayout> lines_;
    Ref<CountdownDisc> countdown_;
};

} // namespace

void AddCameraNotice(SceneObject& parent, ARGameCore& core, const Place& place) {
    // Holds the core by Ref and asks it first, so the notice takes a missing core for a game that
    // isn't setting up. The detection manager is dereferenced right away and must be set on the
    // core before this call.
    const auto isSettingUp = [core = Ref<ARGameCore>(core)] {
        return core && core->state.value() == ARGameCore::GameState::Setup;
    };
    AddCameraNotice(parent, *core.detectionManager, isSettingUp, place);
}

void AddCameraNotice(SceneObject& parent, CvDetectionManager& detection, std::function<bool()> isSettingUp,
    const Place& place) {
    Canvas& screen = AddScreen(parent, {.name = "CameraNotice", .order = aboveTheGameScreens});
    // isSettingUp is called without a check for an empty function, so a caller has to pass a real
    // one.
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

// The notice searches for this component while it introduces the player, so controls may be named
// before or after the notice is added.
void NameControls(SceneObject& game, std::vector<Control> controls) {
    game.Add<NamedControls>().controls = std::move(controls);
}

void NeedPoses(SceneObject& game, double perSecond) { game.Add<NeededPoses>().perSecond = perSecond; }
