#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"
#include "foundation/analytics/MetricsTracker.h"
#include "games/jump/detection/JumpDetectionConfig.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"

#include <map>
#include <string>

namespace BunnyHop {

// Shows what a jump detector measures, and changes its first profile while it runs.
class JumpTestbedUI : public Component {
public:
    // Set by the scene. The text of each of these is its format, with "{}" for the value.
    Ref<Label> jumpDetectorFpsText, metricTrackerDetectorFpsText, metricTrackerRendererFpsText;
    Ref<Label> instantVelocityText, instantDisplacementText;
    Ref<Label> detectedJumpVelocityText, detectedJumpSampleSizeText;
    Ref<Label> jumpThresholdSliderText, detectionTimeWindowSliderText;

    Ref<VelocityBasedJumpDetector> velocityBasedJumpDetector;
    Ref<MetricsTracker> metricsTracker;
    Ref<Slider> jumpThreshold;
    Ref<Slider> detectionTimeWindow;
    Ref<Label> detectionModelChangerText;

    void OnTapChangeDetectionMode();
    static void OnTapCloseButton(); // leads home, from the other testbeds, too

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    JumpDetectionConfig& profile() const { return velocityBasedJumpDetector->jumpDetectionConfigs.at(0); }
    void Show(Label& label, float value);
    void BindSlider(Slider& slider, Label& label, float JumpDetectionConfig::*setting);

    std::map<const Label*, std::string> originalTexts_;
};

// Switches between two objects with jump detectors, and names the one that is active.
class JumpDebugUIController : public Component {
public:
    // Set by the scene
    Ref<Label> text;
    Ref<SceneObject> collisionBasedJumpDetector;
    Ref<SceneObject> fitnessMoveJumpDetector;

    void OnTapJumpDetectorType();
    void UpdateJumpDetectorTypeButton();

protected:
    void OnStart() override { UpdateJumpDetectorTypeButton(); }
};

} // namespace BunnyHop
