#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Place.h"
#include "games/rhythm/app/SceneTransitionController.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"

#include <functional>
#include <string>

namespace Rhythm {

// A point of the sheet, counted from its upper left corner, as the middle of an element.
Place At(glm::vec2 center, glm::vec2 size = {});

// The canvas of the menus, in the units of ScreenSizeManager.
Canvas& AddMenuScreen(SceneObject& scene);

// On the menus' canvas: a sheet that is scaled to fit on the screen.
enum class SheetEdge { Middle, Top };
SceneObject& AddSheet(ElementParent parent, const std::string& name, SheetEdge edge = SheetEdge::Middle);

// What pages move: it is as large as the screen and stands at (0, 0), whatever the window does.
SceneObject& FrameOf(SceneObject& sheet);

// A sheet that stands in the world, so that it stays in line with the notes on any screen.
struct WorldSheetOptions {
    std::string name;
    float unitsPerPixel = 1;
    float z = 0;
    int order = 0;
};
SceneObject& AddWorldSheet(SceneObject& parent, const WorldSheetOptions& options);

// Fills its rectangle with a few things that never change, which are cheaper drawn than laid out.
class Painting : public Graphic {
public:
    using Paint = std::function<void(Drawing& drawing, const glm::mat4& transform, const Rect& area)>;

    Paint paint;

    void Draw(Drawing& drawing, const glm::mat4& transform) override {
        paint(drawing, transform, rectangle().localArea());
    }
};
Painting& AddPainting(ElementParent parent, const std::string& name, Painting::Paint paint);

// Lane lines for Slash, rings for Catch.
Painting& AddPoolFloor(ElementParent parent, GameModeType mode);

// The opacity of an element with all below it.
GroupOpacity& AddOpacity(ElementParent element, float alpha = 1);

// A group that is not there until somebody fades it in.
GroupOpacity& AddHiddenGroup(ElementParent parent, const std::string& name);

// Takes the taps that would reach what lies behind.
void AddInputBlocker(ElementParent parent);

// Covers the scene until it is told otherwise.
SceneTransitionController& AddTransitionCover(SceneObject& scene);

} // namespace Rhythm
