/*
 * Draws a row of five targets and two score texts as a still picture. Each target is a group whose
 * own (0, 0) is its middle, so the helpers stack shapes there without knowing the place in the
 * row. Shapes are added from back to front: the time ring, then the disc, then the sign on it.
 */
#include "app/showcase/Targets.h"

#include "app/showcase/Paper.h"
#include "engine/ui/Look.h"

static ShapeLook Disc(const Color& color) { return {.kind = ShapeKind::Ellipse, .color = color}; }

// The length is the share of the circle that is drawn: 1 closes the ring, 0.7 leaves 30% of it
// open.
static ShapeLook Ring(float width, const Color& color, float length = 1) {
    return {.kind = ShapeKind::Arc, .color = color, .thickness = width, .length = length};
}

static Paper AddTarget(const Paper& paper, glm::vec2 position, const std::string& name) {
    // The name is placed on the paper, not in the group: 146 below the middle is 23 below the
    // ring's edge at 246 / 2 = 123.
    paper.AddText(position + glm::vec2(0, 146), Look::smallText, name, {.color = Look::ink});
    return paper.AddGroup(name, position);
}

static void AddTimeRing(const Paper& target, float left) {
    target.AddShape({0, 0}, glm::vec2(246), Disc(Look::ink));
    // It is 12 smaller than the dark disc, which so keeps a rim of 6 and shows where the ring is
    // open.
    target.AddShape({0, 0}, glm::vec2(234), Ring(18, white, left));
}

static void AddDisc(const Paper& target, const Color& color) {
    target.AddShape({0, 0}, glm::vec2(Look::targetSize), Disc(color));
    target.AddShape({0, 0}, glm::vec2(128), Ring(12, white));
}

void AddTargets(SceneObject& scene) {
    const Paper paper(scene);
    // The targets stand 262 apart, so rings 246 wide leave gaps of 16.
    constexpr float row = 568, left = 0.7f;
    const Paper hit = AddTarget(paper, {212, row}, "hit");
    AddTimeRing(hit, left);
    AddDisc(hit, Look::sun);
    hit.AddShape({0, 0}, glm::vec2(53), Disc(Look::ink));

    const Paper inOrder = AddTarget(paper, {474, row}, "hit in order");
    AddTimeRing(inOrder, left);
    AddDisc(inOrder, Look::sun);
    inOrder.AddText({0, 0}, 92, "7", {.color = Look::ink});

    const Paper second = AddTarget(paper, {736, row}, "player two");
    AddTimeRing(second, left);
    AddDisc(second, Look::magenta);
    second.AddText({0, 0}, 92, "8", {.color = white});

    const Paper bonus = AddTarget(paper, {998, row}, "bonus");
    AddTimeRing(bonus, left);
    bonus.AddShape({0, 0}, glm::vec2(196),
        {.kind = ShapeKind::Star, .color = Look::lime, .cornerRadius = 8, .points = 8, .inner = 0.75f});
    bonus.AddText({0, 0}, 76, "×2", {.color = Look::ink});

    const Paper avoid = AddTarget(paper, {1260, row}, "avoid");
    avoid.AddShape({0, 0}, glm::vec2(242),
        {.kind = ShapeKind::Star,
            .color = Look::ink,
            .points = 12,
            .inner = 0.695f,
            .outline = 6,
            .outlineColor = white});
    avoid.AddShape({0, 0}, glm::vec2(141), Disc(Look::red));
    avoid.AddLine({{-34, -34}, {34, 34}}, 24, white);
    avoid.AddLine({{34, -34}, {-34, 34}}, 24, white);

    paper.AddText({1520, row}, Look::popScoreText, "+12",
        {.color = white, .outline = Look::textOutline, .outlineColor = Look::ink});
    paper.AddText({1740, row}, Look::popScoreText, "−3",
        {.color = Look::red, .outline = Look::textOutline, .outlineColor = white});
}
