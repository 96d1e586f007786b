#pragma once

#include "engine/ui/Elements.h"
#include "media/collage/CollageDefinition.h"

// How collages look: photos on the floor of a sports hall.

enum class LayoutOrientation { Landscape, Portrait, Square };

LayoutOrientation OrientationOf(CompositionStrategy strategy);
glm::ivec2 GetExportDimension(LayoutOrientation orientation); // in pixels
int GetCameraDepth(LayoutOrientation orientation);            // half the height that the camera sees
std::size_t SupportedNumberOfImages(CompositionStrategy strategy);

// Fills a canvas of that size, and returns the photos in the order in which pictures come into them. There
// may be more of them than pictures: what is left over gets something else to show.
std::vector<Ref<UIImage>> AddCollageLayout(
    ElementParent canvas, CompositionStrategy strategy, std::size_t pictureCount);
