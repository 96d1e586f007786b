/*
 * Redraws the phone and the text each time the setup controller reports a state. It keeps nothing
 * between updates, so what is shown is the state just received.
 */
#include "pose/debug/GyroTestingController.h"

#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Label.h"
#include "pose/debug/FlagText.h"
#include "pose/debug/GyroSetupController.h"

#include <fmt/format.h>

void GyroTestingController::OnCreated() {
    gyroSetupController->StateUpdated.Subscribe(*this, [this](const GyroSetupState& state) { Show(state); });
}

static std::string TextOf(const glm::vec3& vector) {
    return fmt::format("({:.2f}, {:.2f}, {:.2f})", vector.x, vector.y, vector.z);
}

void GyroTestingController::Show(const GyroSetupState& state) {
    state.RotatePhoneToMatchWorldPhone(phoneObject->transform());
    // The colour follows the instant verdict, so it can change while the smoothed flag in the text
    // still holds.
    phoneRenderer->look.color = state.isGoodTilt ? Color {0, 1, 0} : Color {0, 114 / 255.0f, 1};
    debugText->SetText(
        fmt::format("g: {}\nphoneYInWorld: {}\nisTiltedUp: {}\nyAngle: {}\nAngle Range: [{},{}]\n"
                    "isGood: {} smoothed: {}\n",
            TextOf(state.gravity), TextOf(state.phoneYInWorld), TextOf(state.isTiltedUp), state.yAngle,
            state.minYAngle, state.maxYAngle, TextOf(state.isGoodTilt), TextOf(state.isGoodTiltSmoothed)));
}
