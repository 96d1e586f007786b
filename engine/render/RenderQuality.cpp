#include "engine/render/RenderQuality.h"

#include "engine/core/ProcessValue.h"

static ProcessValue<RenderQuality> quality;

RenderQuality& RenderQuality::Current() { return *quality; }
