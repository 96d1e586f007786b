#pragma once

#include "engine/ui/interaction/Selectable.h"

#include <memory>

// The colours of buttons by what they look like, for all scenes that tint theirs.
struct ButtonConfig {
    StateColors whiteHighlightColors;
    StateColors greyHighlightColors;
    StateColors plainColorHighlightColors;
    StateColors pictureHighlightColors;
};

enum class TintPreset { None, White, Grey, PlainColor, Picture };

// Lets the button on the same object fade between the colours of a preset.
class ApplyButtonTransition : public Component {
public:
    // Set by the scene
    TintPreset tintPreset = TintPreset::None; // then the button stays as it is
    std::shared_ptr<const ButtonConfig> buttonConfig;

protected:
    void OnCreated() override;

private:
    StateColors PresetColors() const;
};
