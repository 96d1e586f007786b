/*
 * Loads the neighbouring showcase scene when page up or page down is pressed, wrapping at both
 * ends.
 */
#include "app/showcase/PageTurner.h"

#include "engine/core/World.h"
#include "engine/input/Keys.h"

#include <algorithm>
#include <iterator>

static const std::string pages[] {"Showcase", "ShowcaseDrawing", "ShowcaseFields", "ShowcaseWidgets",
    "ShowcaseDialog", "ShowcaseSetup", "ShowcaseToys", "ShowcaseSpace", "ShowcaseTileMap", "ShowcaseTiles"};

void PageTurner::OnFrame() {
    const int step = int(WentDown(Key::PageDown)) - int(WentDown(Key::PageUp));
    if (step == 0)
        return;
    Scenes& scenes = World::Current().scenes;
    const auto present = std::find(std::begin(pages), std::end(pages), scenes.activeScene().name);
    const int count = int(std::size(pages));
    // Adding `count` keeps the sum from going negative: from index 0, page up gives (0 - 1 + 10) %
    // 10 = 9.
    const int next = (int(present - std::begin(pages)) + step + count) % count;
    Forget(scenes.Load(pages[next], LoadMode::Single));
}
