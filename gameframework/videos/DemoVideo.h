#pragma once

#include "engine/scene/SceneObject.h"

#include <string>

struct DemoVideoCut {
    float start = 1; // the first seconds are left out
    float seconds = 8;
    std::string words = {}; // the name of an object with words: the video is the same in all languages
};

// An instruction video that is a piece of the game's demo scene:
//
//     games.AddVideo("whack-a-mole", DemoVideo(BuildWhackAMoleDemo, {.start = 3}));
//
// The first start of the application records them all, so each should be as short as it can be.
SceneObject::Fill DemoVideo(SceneObject::Fill buildDemo, DemoVideoCut cut = {});
