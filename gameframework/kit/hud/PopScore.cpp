/*
 * Writes a score with its sign, and colours it by whether it is above 0.
 */
#include "gameframework/kit/hud/PopScore.h"

#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"

void PopScore::Show() {
    const bool isGain = score > 0;
    scoreLabel->text = (isGain ? "+" : "") + std::to_string(score);
    // An override leaves the outline to follow the sign.
    scoreLabel->paint.color = overrideColor.value_or(isGain ? positiveColor : negativeColor);
    scoreLabel->paint.outlineColor = isGain ? Look::ink : white;
}
