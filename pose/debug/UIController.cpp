/*
 * Builds a column of small buttons from the current debug settings and a round button that shows
 * or hides it. A click on a setting changes the shared DebugSettings and loads the active scene
 * again, so a label is never updated in place: it shows the value from the time OnStart ran.
 * Whether the menu is visible is itself a shared setting, which OnFrame applies to the column
 * every frame. For this the settings have to outlive the scene.
 */
#include "pose/debug/UIController.h"

#include "engine/core/World.h"
#include "engine/ui/Elements.h"
#include "pose/debug/DebugSettings.h"
#include "pose/debug/FlagText.h"

#include <fmt/format.h>

void UIController::OnStart() {
    const DebugSettings& now = DebugSettings::Current();
    AddSetting("Model: " + now.poseDetectionConfig->CurrentPoseModelName(),
        [](DebugSettings& settings) { settings.poseDetectionConfig->SetDefaultModelToNext(); });
    AddSetting("Pose: " + now.poseDetectionConfig->CurrentProcessorlName(),
        [](DebugSettings& settings) { settings.poseDetectionConfig->SetProcessorToNext(); });
    AddSetting("Ball: " + now.ballDetectionConfig->CurrentProcessorlName(),
        [](DebugSettings& settings) { settings.ballDetectionConfig->SetProcessorToNext(); });
    AddSetting(
        fmt::format("Frame Rotation: {}", now.frameLoaderExtraRotation->value), [](DebugSettings& settings) {
            // Quarter turns that wrap around: 0, 90, 180, 270 and then 0 again.
            int& rotation = settings.frameLoaderExtraRotation->value;
            rotation = (rotation + 90) % 360;
        });
    AddSetting(fmt::format("Debug: {}", TextOf(now.showDebugFrame->value)),
        [](DebugSettings& settings) { settings.showDebugFrame->value ^= true; });
    AddSetting(fmt::format("HighResD: {}", TextOf(now.useHighResProcessFrame->value)),
        [](DebugSettings& settings) { settings.useHighResProcessFrame->value ^= true; });
    AddSetting(fmt::format("Pose Scale: {}", now.poseDetectionConfig->poseModelInputScaleLevel),
        [](DebugSettings& settings) {
            int& scaleLevel = settings.poseDetectionConfig->poseModelInputScaleLevel;
            // Switches between two levels; a value that is neither of them goes to 144 first.
            scaleLevel = scaleLevel == 144 ? 288 : 144;
        });
}

void UIController::AddSetting(const std::string& label, void (*change)(DebugSettings&)) {
    // The click handler keeps only the plain function pointer, so the changes given to AddSetting
    // can't capture anything and get the settings as an argument. The change has to come before
    // the reload, because the new scene reads the settings while it starts.
    AddButton(
        *menuLayoutGroup, {.label = label, .kind = ButtonKind::Plain, .isSmall = true, .onClick = [change] {
                               change(DebugSettings::Current());
                               ReloadCurrentScene();
                           }});
}

void UIController::ToggleSettings() { DebugSettings::Current().showVortelSettings->value ^= true; }

// Asking each frame means that ToggleSettings only has to flip the flag, and that a menu left open
// is open again after a reload.
void UIController::OnFrame() {
    menuLayoutGroup->object().SetActive(DebugSettings::Current().showVortelSettings->value);
}

// Takes the name from the scene that is active now, so the menu works in any scene without knowing
// which one it is in.
void UIController::ReloadCurrentScene() {
    Forget(World::Current().scenes.Load(ActiveScene().name, LoadMode::Single));
}

UIController& AddDebugMenu(Canvas& screen) {
    LineLayout& menu = AddColumn(screen,
        {.background = Look::ink,
            .cornerRadius = Look::dialogRadius,
            .spacing = 8,
            .padding = {Look::gap, Look::gap, Look::gap, Look::gap},
            .horizontal = HorizontalAlignment::Right,
            .place = TopRight({Look::safeX, Look::safeY + Look::roundButtonSize + Look::gap}),
            .name = "DebugMenu"});
    // OnStart and OnFrame both use menuLayoutGroup without a check, so it is set in the callback
    // given to Add.
    UIController& controller =
        screen.object().Add<UIController>([&](UIController& added) { added.menuLayoutGroup = menu; });
    // The handler holds the controller by reference, so the button must not be clicked after the
    // controller is gone.
    AddRoundButton(
        screen, {.icon = "settings", .place = TopRight({Look::safeX, Look::safeY}), .onClick = [&controller] {
                     controller.ToggleSettings();
                 }});
    return controller;
}
