/*
 * Draws a wheel's slice as a wedge with a curved rim, then adds the minigame's figure and a badge
 * for new ones. StandardTemplate captures the name and colour; the parts are made when the
 * template is instantiated, and OnStart later shows or hides the badge by isNew.
 */
#include "games/party/match/RoulettePocket.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/Look.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"

namespace Bomblin::Landing {

static Sketch Slice(const Color& color) {
    constexpr int rimPieces = 6;
    Sketch::Points corners {{0, 0}};
    // The middle of the rim is at 0. With a share of 1/8 the seven points run from -0.0625 to
    // 0.0625 of a turn, which is 22.5 degrees to each side.
    for (int i = 0; i <= rimPieces; ++i)
        corners.push_back(
            OnCircle(RoulettePocket::radius, RoulettePocket::share * (float(i) / rimPieces - 0.5f)));
    return Sketch().Polygon(corners, color, {8, white});
}

static Sketch NewBadge() {
    return Sketch()
        .Box({-58, -326}, {116, 46}, 23, Look::lime, {5})
        .Text(Localized("party_new").Text(), {0, -303}, Look::smallText, Look::ink);
}

Template<SceneObject> RoulettePocket::StandardTemplate(const std::string& figureName, const Color& color) {
    return {
        "Pocket", [=](SceneObject& object) -> SceneObject& {
            RoulettePocket& pocket = object.Add<RoulettePocket>();
            AddSketch(object, Slice(color));
            pocket.figure =
                AddSketch(object, Sketch().Figure(figureName, {0, 0}, 132), DrawOrder::things + 1).object();
            pocket.figure->transform().SetLocalPosition({0, 208 / pixelsPerUnit, 0});
            pocket.titleLabel = AddSketch(object, NewBadge(), DrawOrder::things + 1).object();
            return object;
        }};
}

} // namespace Bomblin::Landing
