#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

// For the last state of an Animator: `{.clip = gone, .onEnter = DestroySelfOnEnter}`.
inline void DestroySelfOnEnter(SceneObject& animated) { animated.Destroy(); }
