#pragma once

#include "engine/scene/Template.h"

class HittableTarget;

// The round target of all drills, one unit wide. Rules make it as large as they want. Its spikes do no harm
// for so long.
Template<HittableTarget> TargetTemplate(float harmlessSeconds = 0);
