#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ShapeImage.h"
#include "games/rhythm/art/Sheets.h"

#include <array>
#include <string>

namespace Rhythm {

// The pool of Slash, as its camera sees it from one end. The camera stands at the origin and looks along
// +z; the water is tilted instead, so that everything flat faces the camera without being turned.
namespace Pool {

constexpr float fieldOfView = 60;
constexpr float laneWidth = 3.2f;
constexpr float noteSpeed = 7;
constexpr float secondsInSight = 2.2f;

// On the water: so many lanes right of the middle, so many seconds before the line.
glm::vec3 PointAt(float across, float secondsAhead);
glm::vec3 TowardsPlayer();

// For a sheet that stands at the line and fills the view.
WorldSheetOptions SheetAtLine(std::string name, int order);
glm::vec2 OnSheet(const glm::vec3& point); // from its middle
float PixelsPerUnit(const glm::vec3& point);

// All that stands still, on such a sheet.
struct Scenery {
    std::array<Ref<SceneObject>, 3> barGroups; // on the horizon; scale them upwards
    std::array<Ref<ShapeImage>, 3> stations;   // on the line, from the left
    std::array<Ref<Graphic>, 3> laneLights;
};
Scenery AddScenery(SceneObject& sheet);

} // namespace Pool

} // namespace Rhythm
