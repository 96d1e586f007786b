#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIImage.h"

#include <string>

namespace Rhythm {

// A song's cover: a floor, a pale disc, a large figure and a small one.
PictureRef PaintCover(const Color& floor, const std::string& largeFigure, const std::string& smallFigure);

// A cover with round corners and a white edge. Its picture is still to be set.
UIImage& AddCover(ElementParent parent, const Place& place);

} // namespace Rhythm
