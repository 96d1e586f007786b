/*
 * Connects the labels and sliders of a testbed to a running jump detector. Jumps and samples
 * arrive by subscription, while the average frame rates are read again every frame. The sliders
 * and the mode button write straight into the detector's first profile. A separate controller
 * switches between two detector objects.
 */
#include "games/jump/testbed/JumpTestbedUI.h"

#include "engine/async/Task.h"
#include "engine/core/Names.h"
#include "engine/core/Rounding.h"
#include "engine/core/World.h"
#include "engine/scene/Scenes.h"
#include "games/jump/detection/PoseVelocityTracker.h"
#include "progression/mods/ModId.h"

#include <fmt/format.h>

namespace BunnyHop {

void JumpTestbedUI::OnStart() {
    PoseVelocityTracker& tracker = *velocityBasedJumpDetector->poseVelocityTracker;
    const auto showJump = [this](const JumpDetectionInfo& jump) {
        Show(*detectedJumpVelocityText, jump.detectedVelocity);
        Show(*detectedJumpSampleSizeText, jump.sampleSize);
    };
    const auto showSample = [this, &tracker] {
        Show(*instantDisplacementText, tracker.instantDisplacement);
        Show(*instantVelocityText, tracker.instantVelocity.value);
    };
    // Fills the labels before the first jump or sample, so that no bare "{}" is seen.
    showJump(JumpDetectionInfo::Empty());
    showSample();
    profile().onJumpDetected.Subscribe(*this, showJump);
    tracker.OnValuePopulated.Subscribe(*this, showSample);
    tracker.fps.Subscribe(*this, [this](float fps) { Show(*jumpDetectorFpsText, fps); });

    BindSlider(*jumpThreshold, *jumpThresholdSliderText, &JumpDetectionConfig::jumpVelocityThreshold);
    BindSlider(*detectionTimeWindow, *detectionTimeWindowSliderText, &JumpDetectionConfig::detectionWindow);
    detectionModelChangerText->SetText(std::string(NameOf(profile().detectionSamplingMode)));
    metricsTracker->StartTracking();
}

void JumpTestbedUI::OnFrame() {
    Show(*metricTrackerDetectorFpsText, float(metricsTracker->averageDetectionFPS));
    Show(*metricTrackerRendererFpsText, float(metricsTracker->averageRenderingFPS));
}

void JumpTestbedUI::Show(Label& label, float value) {
    // The first call keeps the label's text as its format, because SetText then overwrites it.
    // Nothing else may change that text before.
    const std::string& format = originalTexts_.try_emplace(&label, label.text()).first->second;
    // Rounds to two decimals: 0.126 becomes 13 hundredths and shows as 0.13.
    label.SetText(fmt::format(fmt::runtime(format), RoundHalfToEven(value * 100) / 100.0));
}

// The slider takes over the profile's value, not the other way round, and the label is filled by
// hand. The member pointer lets one function serve each float setting.
void JumpTestbedUI::BindSlider(Slider& slider, Label& label, float JumpDetectionConfig::*setting) {
    slider.SetSilently(profile().*setting);
    Show(label, profile().*setting);
    slider.changed.Subscribe(*this, [this, &label, setting](float value) {
        profile().*setting = value;
        Show(label, value);
    });
}

void JumpTestbedUI::OnTapChangeDetectionMode() {
    // Custom has to stay the last mode, and the modes have to count up from 0 without gaps; after
    // Custom comes mode 0 again.
    constexpr int modeCount = int(DetectionSamplingMode::Custom) + 1;
    profile().detectionSamplingMode =
        DetectionSamplingMode((int(profile().detectionSamplingMode) + 1) % modeCount);
    detectionModelChangerText->SetText(std::string(NameOf(profile().detectionSamplingMode)));
}

void JumpTestbedUI::OnTapCloseButton() {
    Forget(World::Current().scenes.Load("HomeUIScene", LoadMode::Single));
}

void JumpDebugUIController::OnTapJumpDetectorType() {
    // Read before the switch, as the next line changes it. Afterwards exactly one of the two
    // objects is set active, even if both or neither were before.
    const bool wasByCollision = collisionBasedJumpDetector->IsActive();
    collisionBasedJumpDetector->SetActive(!wasByCollision);
    fitnessMoveJumpDetector->SetActive(wasByCollision);
    UpdateJumpDetectorTypeButton();
}

void JumpDebugUIController::UpdateJumpDetectorTypeButton() {
    text->SetText(collisionBasedJumpDetector->IsActive() ? "Collision" : "Fitness");
}

} // namespace BunnyHop
