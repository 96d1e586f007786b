#pragma once

#include "progression/postgame/PostGameUIViewManager.h"

// How the show after a game looks, with all of its screens.
Template<PostGameUIViewManager> PostGameTemplate();
