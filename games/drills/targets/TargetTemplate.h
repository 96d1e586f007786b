#pragma once

#include "engine/scene/Template.h"

class HittableTarget;

// The round target of all drills, one unit wide. Rules make it as large as they want.
Template<HittableTarget> TargetTemplate(float harmlessSeconds = 0, float roomOfRestingHands = 0);
