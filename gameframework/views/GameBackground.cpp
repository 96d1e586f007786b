/*
 * Lays out the lines of a sports court on a coloured floor and puts a game's colour and picture on
 * them. AddGameBackground builds the floor with the court as its child, so the circle, the lines
 * and the figure share one middle and move together when the screen is turned. Show can then be
 * called for one game after another.
 */
#include "gameframework/views/GameBackground.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"

void GameBackground::Show(const ActivityBase& game) {
    floor->color = game.floorColor;
    // There is no figure if it was built without one. A game without a thumbnail leaves the former
    // picture in place.
    if (figure && game.thumbnail)
        figure->picture = game.thumbnail;
}

namespace {

constexpr float lineWidth = 16;
constexpr float circle = 868; // across

ShapeImage& AddLine(ElementParent court, const Place& place) {
    ShapeImage& line = AddPanel(court,
        {.color = white.WithAlpha(Look::courtLineOpacity),
            .cornerRadius = 0,
            .place = place,
            .name = "Line"});
    // Lines are decoration and must not catch input meant for something else.
    line.takesInput = false;
    return line;
}

// A line that touches the circle, and one from there through its middle. When the screen is turned, they are
// turned, too.
void AddStraightLines(ElementParent court, WithFigure withFigure) {
    static constexpr float longer = 4000; // than any screen
    static constexpr glm::vec2 middle(0.5f);
    const auto place = [](glm::vec2 pivot, glm::vec2 position, glm::vec2 size) {
        return Place {middle, middle, pivot, position, size};
    };
    // Points on the circle, 868 / 2 = 434 from its middle.
    const glm::vec2 left(-circle / 2, 0), below(0, -circle / 2);
    const Place anywhere = Center({}, {1, 1}); // with a size of its own
    // Centred on its point, this line runs upright past the left of the circle or, when turned,
    // level below it.
    PlaceBy(AddLine(court, anywhere), place(middle, left, {lineWidth, longer}),
        place(middle, below, {longer, lineWidth}));
    if (withFigure == WithFigure::No) // a score stands in the circle
        return;
    // The pivot is the line's own end, so it begins on the circle and runs from there through the
    // middle, instead of reaching out to both sides.
    PlaceBy(AddLine(court, anywhere), place({0, 0.5f}, left, {longer, lineWidth}),
        place({0.5f, 0}, below, {lineWidth, longer}));
}

} // namespace

GameBackground& AddGameBackground(ElementParent parent, WithFigure withFigure) {
    static constexpr glm::vec2 middle(0.5f), size(1080);
    ShapeImage& floor = AddPanel(parent, {.cornerRadius = 0, .name = "Floor"});
    UIRectangle& court = AddGroup(floor, {.name = "Court"});
    // Both places hang from the upper edge, the first from its right corner and the second from
    // its middle.
    PlaceBy(
        court, {{1, 1}, {1, 1}, middle, {-450, -500}, size}, {{0.5f, 1}, {0.5f, 1}, middle, {0, -560}, size});
    AddStraightLines(court, withFigure);
    // 868 + 16 = 884: a ring 16 thick inside this box has its middle at radius 434, where the
    // straight lines are centred.
    const Place round = Center({}, glm::vec2(circle + lineWidth));
    AddLine(court, round).look = {.kind = ShapeKind::Arc, .thickness = lineWidth};

    GameBackground& background = floor.object().Add<GameBackground>();
    background.floor = floor;
    if (withFigure == WithFigure::Yes)
        background.figure = AddPicture(court, {.place = Center({}, glm::vec2(940)), .name = "Figure"});
    return background;
}
