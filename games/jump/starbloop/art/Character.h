#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"

namespace FlappyJump {

enum class Character { UFO, Triangle, Robot, Cube, Ailcorn, Bunny, Monkey, Balloon, SuperHero };

constexpr int characterCount = 9;

// For any other number these give "unknown" and zeros.
namespace CharacterExtension {

std::string_view GetName(Character character);
int GetNumberOfSprites(Character character);
float GetPositionYOffset(Character character);
PictureRef GetPicture(Character character);
Color GetTrailColor(Character character);

} // namespace CharacterExtension

} // namespace FlappyJump
