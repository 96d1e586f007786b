#pragma once

#include "engine/render/Color.h"

#include <glm/glm.hpp>

// What happens to the whole picture. Effects run by themselves in unscaled time and may overlap.
namespace ScreenEffects {

void Flash(Color color, float seconds);
void Shockwave(glm::vec2 screenPoint, float seconds = 1, float size = 2); // size in screen heights
void Shake(float seconds, float speed = 20, float size = 0.02f);          // size in screen heights
void SetBlur(float strength);                                             // 0 is sharp, 1 is very blurred
void Clear();

} // namespace ScreenEffects
