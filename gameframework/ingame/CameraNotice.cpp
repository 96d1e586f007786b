#include "gameframework/ingame/CameraNotice.h"

#include "engine/camera/VirtualCamera.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/CameraFrameProvider.h"

namespace {

constexpr int aboveTheGameScreens = 100;

class CameraNotice : public Component {
public:
    Ref<ARGameCore> core;
    Pill pill;

protected:
    void OnFrame() override {
        const std::string_view key = KeyOfText();
        pill.surface->object().SetActive(!key.empty());
        if (std::exchange(shownKey_, key) != key && !key.empty())
            pill.label->Follow(Localized(std::string(key)));
    }

private:
    std::string_view KeyOfText() const {
        const Ref<CameraFrameProvider>& provider = core->detectionManager->cameraFrameProvider;
        const CameraDevice* camera = provider ? provider->camera().get() : nullptr;
        switch (camera ? camera->state.value() : CameraState::Stopped) {
        case CameraState::Missing:
            return "camera_missing";
        case CameraState::Busy:
            return "camera_busy";
        case CameraState::Forbidden:
            return "camera_forbidden";
        case CameraState::Unsuitable:
            return "camera_unsuitable";
        default:
            const auto* drawn = dynamic_cast<const VirtualCamera*>(camera);
            const bool standsIn = drawn && drawn->guide() == PlayerGuide::Pointer;
            return standsIn && core->state.value() == ARGameCore::GameState::Setup ? "camera_stand_in" : "";
        }
    }

    std::string_view shownKey_;
};

} // namespace

void AddCameraNotice(SceneObject& parent, ARGameCore& core) {
    Canvas& screen = AddScreen(parent, {.name = "CameraNotice", .order = aboveTheGameScreens});
    screen.object().Add<CameraNotice>([&](CameraNotice& notice) {
        notice.core = core;
        notice.pill = AddPill(screen,
            {.text = "",
                .icon = "camera",
                .size = Look::bodyText,
                .color = Look::ink,
                .background = white,
                .height = Look::roundButtonSize,
                .inside = Look::buttonGap,
                .place = BottomCenter({0, Look::safeY})});
    });
}
