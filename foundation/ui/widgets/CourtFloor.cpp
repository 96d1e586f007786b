/*
 * Lays a dark panel over the whole parent and puts two rings and a slanted bar on it, as its
 * children.
 */
#include "foundation/ui/widgets/CourtFloor.h"

static void AddLine(ElementParent floor, const Place& place, const ShapeLook& look, float angle = 0) {
    ShapeImage& line = AddPanel(floor, {.color = Look::line.WithAlpha(0.7f), .place = place, .name = "Line"});
    line.look = look;
    line.takesInput = false;
    line.transform().SetLocalAngle(angle);
}

void AddCourtFloor(ElementParent parent) {
    static constexpr float lineWidth = 14;
    static constexpr glm::vec2 circle {1120 + lineWidth};
    ShapeImage& floor =
        AddPanel(parent, {.color = Look::ink, .cornerRadius = 0, .place = Stretched(), .name = "Floor"});

    const ShapeLook ring {.kind = ShapeKind::Arc, .thickness = lineWidth};
    AddLine(floor, TopRight(-circle / 2.0f, circle), ring);
    AddLine(floor, BottomLeft(-circle / 2.0f, circle), ring);
    // The diagonal of 1920 x 1080 rises by about 29.4 degrees and is about 2203 long, so 2600
    // reaches beyond both ends.
    AddLine(floor, Center({}, {2600, lineWidth}), {}, 29.4f); // from corner to corner
}
