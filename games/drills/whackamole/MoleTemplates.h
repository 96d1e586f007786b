#pragma once

#include "engine/scene/Template.h"

namespace WhackAMole {

class MoleCharacter;

enum class MoleKind {
    Plain,
    Gold,   // is worth much, and soon gone
    Spiky,  // must not be touched
    Thief,  // takes a heart along if it escapes
    Helmet, // takes two hits
};
constexpr int moleKindCount = 5;

Template<MoleCharacter> MoleTemplate(MoleKind kind, float weight = 1);
Template<SceneObject> HoleTemplate(); // with its hill

} // namespace WhackAMole
