/*
 * Switches the button on the same object to colour tinting when it is created. It gets its own
 * copy of the preset's colours, in which normal and selected are made equal.
 */
#include "foundation/ui/widgets/ApplyButtonTransition.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Button.h"

#include <fmt/format.h>

void ApplyButtonTransition::OnCreated() {
    const Ref<Button> button = object().Find<Button>();
    // The config is read only after this check, so it may be missing where there is no preset.
    if (!button || tintPreset == TintPreset::None)
        return;
    button->transition = Transition::ColorTint;
    button->colors = PresetColors();
    const Color& normal = button->colors.normal;
    Log(LogLevel::Line, fmt::format("xxxxx{} {} {} {}", normal.red, normal.green, normal.blue, normal.alpha));
}

// A selection that was made by pointer is no reason to look different.
StateColors ApplyButtonTransition::PresetColors() const {
    StateColors colors;
    switch (tintPreset) {
    case TintPreset::None:
        break;
    case TintPreset::White:
        colors = buttonConfig->whiteHighlightColors;
        break;
    case TintPreset::Grey:
        colors = buttonConfig->greyHighlightColors;
        // Here selected gives way to normal; the other presets go the opposite way at the end.
        colors.selected = colors.normal;
        return colors;
    case TintPreset::PlainColor:
        colors = buttonConfig->plainColorHighlightColors;
        break;
    case TintPreset::Picture:
        colors = buttonConfig->pictureHighlightColors;
        break;
    }
    // With a white normal and a lime selected colour, the button rests in lime.
    colors.normal = colors.selected;
    return colors;
}
