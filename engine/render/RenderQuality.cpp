#include "engine/render/RenderQuality.h"

#include "engine/core/ProcessValue.h"

#include <algorithm>
#include <iterator>

static ProcessValue<RenderQuality> quality;

RenderQuality& RenderQuality::Current() { return *quality; }

static constexpr RenderQuality presets[] {{ShadowQuality::Disable, 0}, {ShadowQuality::HardOnly, 2}, {}};
static constexpr int highestLevel = int(std::size(presets)) - 1;

int RenderQuality::level() const {
    int level = highestLevel;
    while (
        level > 0 && (shadows < presets[level].shadows || pixelLightCount < presets[level].pixelLightCount))
        --level;
    return level;
}

void RenderQuality::SetLevel(int level) { *this = presets[std::clamp(level, 0, highestLevel)]; }
