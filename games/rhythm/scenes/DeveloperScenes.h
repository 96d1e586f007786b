#pragma once

class GameCatalogue;

namespace Rhythm {

// The previewer, the developer menu, the sound calibration, single pages, and an index of them all.
void AddDeveloperScenes(GameCatalogue& games);

} // namespace Rhythm
