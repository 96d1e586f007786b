/*
 * Builds the canvases, sheets and painted backgrounds that menus and play scenes put their
 * elements on, all measured in units of sheetSize. A menu sheet is two nested groups: an outer
 * frame that pages may move, and an inner sheet that SheetScaler resizes to the canvas. A world
 * sheet gets a fixed scale from its options instead. Backgrounds go through AddPainting, whose
 * callback draws anew at each Draw, and things that fade get a GroupOpacity.
 */
#include "games/rhythm/art/Sheets.h"

#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"
#include "engine/scene/Component.h"
#include "engine/ui/Look.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/ui/ScreenSizeManager.h"

#include <array>

namespace Rhythm {

using MelodrixLook::sheetSize;

namespace {

constexpr int coverOrder = 200;

// Fits the sheet when it is enabled, so that it need not wait for a frame to get its size, and
// again late in each frame, because the canvas can change with the window.
class SheetScaler : public Component {
protected:
    void OnEnabled() override { Fit(); }
    void OnLateFrame() override { Fit(); }

private:
    void Fit() {
        // The smaller ratio wins, so the whole sheet stays visible: if the canvas is 0.8 of the
        // sheet's width but 0.6 of its height, the scale is 0.6 and room is left at the sides.
        const float scale = std::min(ScreenSizeManager::GetFixedCanvasWidth() / sheetSize.x,
            ScreenSizeManager::GetFixedCanvasHeight() / sheetSize.y);
        // Comparing x is enough, as x and y are set alike here; the transform is left alone while
        // the size stays the same.
        if (scale != transform().localScale().x)
            transform().SetLocalScale({scale, scale, 1});
    }
};

// Expects a matrix whose origin is the middle of the floor, and halfWidth in sheet units. The last
// dash of a row is cut at the right edge: with a halfWidth of 500 the dashes start at -500, -360
// and so on up to 480, where only 20 of the 90 units are left.
void PaintLaneLines(Drawing& drawing, const glm::mat4& sheet, float halfWidth) {
    constexpr glm::vec2 dash {90, 14};
    constexpr float dashStep = 140;
    for (const float y : {250.0f, 80.0f, -90.0f})
        for (float x = -halfWidth; x < halfWidth; x += dashStep)
            drawing.DrawShape(sheet, Rect::FromSize({x, y}, {std::min(dash.x, halfWidth - x), dash.y}),
                {.color = white.WithAlpha(Look::courtLineOpacity)});
}

void PaintRings(Drawing& drawing, const glm::mat4& sheet) {
    // x and y are the ring's centre, counted from the middle with y upwards; z is the side of the
    // square that it fills.
    constexpr std::array<glm::vec3, 6> rings {{{-820, 250, 260}, {-560, -60, 150}, {-900, -330, 190},
        {840, 330, 210}, {600, -20, 130}, {900, -260, 280}}};
    for (const glm::vec3& ring : rings)
        drawing.DrawShape(sheet, Rect::FromCenter(glm::vec2(ring), glm::vec2(ring.z)),
            {.kind = ShapeKind::Arc, .color = white.WithAlpha(Look::courtLineOpacity), .thickness = 14});
}

} // namespace

// Moves the origin from the corner to the middle and turns y upwards: a center of (0, 0) becomes
// (-width / 2, height / 2) of the sheet, and the sheet's own middle becomes (0, 0).
Place At(glm::vec2 center, glm::vec2 size) {
    return Center({center.x - sheetSize.x / 2, sheetSize.y / 2 - center.y}, size);
}

Canvas& AddMenuScreen(SceneObject& scene) {
    scene.Add("Camera").Add<Camera>([](Camera& camera) { camera.background = Look::pool; });
    return AddScreen(scene,
        {.name = "Menu",
            .referenceResolution = {ScreenSizeManager::referenceWidth, ScreenSizeManager::referenceHeight},
            .matchWidthOrHeight = ScreenSizeManager::screenMatchWidthHeightRatio});
}

SceneObject& AddSheet(ElementParent parent, const std::string& name, SheetEdge edge) {
    const Place place = edge == SheetEdge::Top ? TopCenter({}, sheetSize) : Center({}, sheetSize);
    // The scaler writes to the inner group alone, so moving the outer one does not interfere with
    // it. FrameOf relies on this nesting.
    SceneObject& sheet =
        AddGroup(AddGroup(parent, {.name = name}), {.place = place, .name = "Sheet"}).object();
    sheet.Add<SheetScaler>();
    return sheet;
}

// Valid for what AddSheet returns; the parent of a world sheet is just the object it was added to.
SceneObject& FrameOf(SceneObject& sheet) { return *sheet.parent(); }

SceneObject& AddWorldSheet(SceneObject& parent, const WorldSheetOptions& options) {
    SceneObject& sheet = parent.Add(options.name);
    sheet.Add<Canvas>([&](Canvas& canvas) {
        canvas.space = CanvasSpace::World;
        canvas.order = options.order;
    });
    UIRectangle::On(sheet).SetSize(sheetSize);
    sheet.transform().SetLocalPosition({0, 0, options.z});
    // Turns sheet pixels into world units: at 0.01 units per pixel, 100 pixels span one unit.
    sheet.transform().SetLocalScale(glm::vec3(options.unitsPerPixel));
    return sheet;
}

Painting& AddPainting(ElementParent parent, const std::string& name, Painting::Paint paint) {
    Painting& painting = AddGroup(parent, {.name = name}).object().Add<Painting>();
    painting.paint = std::move(paint);
    // A background lets taps through to other elements; AddInputBlocker turns this on again for
    // its own painting.
    painting.takesInput = false;
    return painting;
}

Painting& AddPoolFloor(ElementParent parent, GameModeType mode) {
    return AddPainting(
        parent, "PoolFloor", [mode](Drawing& drawing, const glm::mat4& transform, const Rect& area) {
            const bool isSlash = mode == GameModeType::Slash;
            drawing.DrawShape(transform, area, {.color = isSlash ? Look::pool : MelodrixLook::deepWater});
            // Scaling goes by height alone, and the width is converted back to sheet units for the
            // lane lines, so they reach both edges on any shape of screen. With a scale of 2 and
            // an area 3000 wide, halfWidth is 750.
            const float scale = area.height() / sheetSize.y;
            const glm::mat4 sheet = glm::scale(transform, glm::vec3(scale));
            if (isSlash)
                PaintLaneLines(drawing, sheet, area.width() / 2 / scale);
            else
                PaintRings(drawing, sheet);
        });
}

GroupOpacity& AddOpacity(ElementParent element, float alpha) {
    GroupOpacity& group = static_cast<SceneObject&>(element).Add<GroupOpacity>();
    group.alpha = alpha;
    return group;
}

// Both the zero opacity and the inactive object hide it, so whoever shows the group must activate
// it as well as raise its alpha.
GroupOpacity& AddHiddenGroup(ElementParent parent, const std::string& name) {
    GroupOpacity& group = AddOpacity(AddGroup(parent, {.name = name}), 0);
    group.object().SetActive(false);
    return group;
}

void AddInputBlocker(ElementParent parent) {
    AddPainting(parent, "InputBlocker", [](Drawing&, const glm::mat4&, const Rect&) {}).takesInput = true;
}

SceneTransitionController& AddTransitionCover(SceneObject& scene) {
    Canvas& screen = AddScreen(scene, {.name = "Transition", .order = coverOrder});
    auto& controller = screen.object().Add<SceneTransitionController>();
    // The opacity starts at its default of 1, so the cover is opaque from the start, and the
    // controller gets hold of it through this group.
    controller.cover = AddOpacity(AddPanel(screen, {.color = Look::ink, .cornerRadius = 0, .name = "Cover"}));
    return controller;
}

} // namespace Rhythm
