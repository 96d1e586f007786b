/*
 * Overrides the shared RenderQuality while the component exists, from a copy taken before the
 * change.
 */
#include "foundation/performance/LocalQualitySettings.h"

void LocalQualitySettings::OnCreated() {
    RenderQuality& quality = RenderQuality::Current();
    original_ = quality;
    quality.shadows = shadowQuality.value_or(quality.shadows);
    quality.pixelLightCount = pixelLightCount.value_or(quality.pixelLightCount);
}

// Puts back just the fields it had set, so changes others made to the rest survive.
void LocalQualitySettings::OnDestroyed() {
    if (shadowQuality)
        RenderQuality::Current().shadows = original_.shadows;
    if (pixelLightCount)
        RenderQuality::Current().pixelLightCount = original_.pixelLightCount;
}
