/*
 * Declares the builder that adds a music menu page to a canvas and returns its controller.
 */
#pragma once

#include "engine/ui/Canvas.h"
#include "games/rhythm/songs/MusicMenuPageController.h"

namespace Rhythm {

MusicMenuPageController& AddMusicMenuPage(Canvas& screen);

} // namespace Rhythm
