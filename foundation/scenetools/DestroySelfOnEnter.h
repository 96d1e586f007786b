#pragma once

#include "engine/scene/SceneObject.h"

// For the last state of an Animator: `{.clip = gone, .onEnter = DestroySelfOnEnter}`.
inline void DestroySelfOnEnter(SceneObject& animated) { animated.Destroy(); }
