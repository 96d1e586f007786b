#pragma once

#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

class Canvas;
class Drawing;
class Graphic;

// The order of the tree is the order of drawing: an object's graphics, then its children one after the
// other. The pointer meets them the other way round. What belongs to a canvas further down is left to that.

void DrawElements(Canvas& canvas, Drawing& drawing);

// The front-most graphic that takes input at a point of the screen, if any.
Ref<Graphic> GraphicAt(Canvas& canvas, const glm::vec2& screenPoint);
