/*
 * Builds the marker for a picked animal and lets its player and place be changed. The label and
 * two ovals hang on one child object, so a sideways step moves them together while the ring's own
 * object stays put.
 */
#include "games/jump/skipnik/farm/SelectionRing.h"

#include "engine/render/ShapeLook.h"
#include "engine/ui/Elements.h"
#include "games/jump/skipnik/art/Meadow.h"

#include <stdexcept>
#include <string>

namespace JumpRope {

static SelectionRing& BuildRing(SceneObject& object) {
    SelectionRing& ring = object.Add<SelectionRing>();
    ring.target = object;
    ring.sideStep = 0.12f;
    ring.canvasPositioner = object.Add("Positioner");
    ring.playerLabel = AddLabel(AddSignboard(*ring.canvasPositioner, -0.15f),
        {.text = "",
            .size = Look::headingText,
            .outline = 10,
            .place = Center({}, {200, 90}),
            .name = "Player"});

    const auto addOval = [&](const Color& fill, float outline) -> ShapeRenderer& {
        return ring.canvasPositioner->Add<ShapeRenderer>([&](ShapeRenderer& oval) {
            oval.order = matOrder;
            oval.size = {0.44f, 0.17f};
            oval.look = {
                .kind = ShapeKind::Ellipse, .color = fill, .outline = outline, .outlineColor = Look::ink};
        });
    };
    // The ink outline of this oval is wider than the coloured one of the next, so a dark edge
    // remains beside the player's colour. Only the second oval is kept, as its outline is
    // recoloured later.
    addOval(white.WithAlpha(0.35f), 0.04f);
    ring.colorRing = addOval(transparent, 0.03f);
    return ring;
}

Template<SelectionRing> SelectionRing::StandardTemplate() { return {"SelectionRing", BuildRing}; }

void SelectionRing::SetPlayer(Player player) {
    // The cast turns a negative value into a huge one, so a single comparison covers both ends.
    // Player2 has the value 1 and reads "2P"; an unknown player gets no text and black.
    const bool isKnown = std::size_t(player) < std::size(playerColors);
    playerLabel->SetText(isKnown ? std::to_string(int(player) + 1) + "P" : "");
    playerLabel->color = colorRing->look.outlineColor = isKnown ? playerColors[int(player)] : black;
}

void SelectionRing::SetPosition(Position position) {
    if (std::size_t(position) > std::size_t(Position::Right))
        throw std::out_of_range("position");
    // With a sideStep of 0.12, Left gives -0.12, Middle 0 and Right 0.12.
    canvasPositioner->transform().SetLocalPosition(
        {float(int(position) - int(Position::Middle)) * sideStep, 0, 0});
}

} // namespace JumpRope
