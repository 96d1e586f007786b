/*
 * Hands the colour that the base computes to whatever shows it: SetColor stores it, then the
 * OnSetColor of the kind copies it to its targets.
 */
#include "games/rhythm/beat/AudioBeatBasedSetColorChanger.h"

#include "engine/core/Random.h"
#include "engine/render/Color.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIImage.h"

namespace Rhythm {

void AudioBeatBasedSetColorChanger::SetColor(const Color& aColor) {
    // Stored first, since OnSetColor takes no argument and reads this field.
    color = aColor;
    OnSetColor();
}

Color AudioBeatBasedSetColorChanger::RandomColor() {
    // Without colours there is no index to draw, and randomIndex keeps its old value.
    if (beatColors.empty())
        return white;
    randomIndex = Rng().Below(beatColors.size());
    return beatColors[randomIndex];
}

void AudioBeatBasedImageSetColorChanger::OnSetColor() {
    for (const Ref<UIImage>& image : images)
        image->color = color;
}

void AudioBeatBasedMpImageSetColorChanger::OnSetColor() {
    for (const Ref<ShapeImage>& image : mpImages)
        image->color = color;
}

void AudioBeatBasedLineRendererSetColorChanger::OnSetColor() {
    for (const Ref<LineRenderer>& line : lineRenderers)
        line->SetColor(color);
}

// Reads the graphic, not the stored color, so that a change by others is where the next step
// starts.
Color AudioBeatBasedColorChanger::CurrentValue() const { return object().Find<Graphic>()->color; }

void AudioBeatBasedColorChanger::OnSetColor() { object().Find<Graphic>()->color = color; }

} // namespace Rhythm
