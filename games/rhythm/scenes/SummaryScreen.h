/*
 * Declares the function that adds a summary page to a scene and returns its controller.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "games/rhythm/play/SummaryPageController.h"

namespace Rhythm {

SummaryPageController& AddSummaryPage(SceneObject& scene);

} // namespace Rhythm
