/*
 * Builds the scenery from plain shapes and icon pictures. Positions and sizes are given in picture
 * units, with x = 0 in the middle and y = 0 at the bottom edge, and the small helpers convert them
 * with InWorld. The helpers return the renderer they made, so that a caller can adjust it further.
 */
#include "games/drills/whackamole/Garden.h"

#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/Look.h"

namespace WhackAMole {

constexpr float pictureWidth = 1920;

static ShapeRenderer& AddShape(
    SceneObject& parent, glm::vec2 center, glm::vec2 size, const ShapeLook& look, int order) {
    ShapeRenderer& shape = parent.Add("Shape").Add<ShapeRenderer>();
    // The position is local, so a shape moves and is hidden together with its parent.
    shape.transform().SetLocalPosition({center * InWorld(1), 0});
    shape.order = order;
    shape.size = size * InWorld(1);
    shape.look = look;
    return shape;
}

ShapeRenderer& AddOval(
    SceneObject& parent, glm::vec2 center, glm::vec2 radii, const Color& color, int order) {
    // Radii become a full size: {50, 30} gives an oval 100 wide and 60 high. The outline comes on
    // top of that as a setting of the look.
    return AddShape(parent, center, 2.0f * radii,
        {.kind = ShapeKind::Ellipse,
            .color = color,
            .outline = InWorld(Look::casing),
            .outlineColor = Look::ink},
        order);
}

SpriteRenderer& AddFigure(
    SceneObject& parent, const std::string& name, glm::vec2 center, float size, int order) {
    SpriteRenderer& sprite = parent.Add(name).Add<SpriteRenderer>();
    sprite.transform().SetLocalPosition({center * InWorld(1), 0});
    sprite.order = order;
    // The name serves twice, as the object's name and as the picture's: "tulip" loads
    // "icons/tulip".
    sprite.picture = Picture("icons/" + name);
    sprite.size = glm::vec2(InWorld(size));
    return sprite;
}

// A hedge of discs, with one edge around all of them.
void AddLawn(SceneObject& game) {
    constexpr Color light = Color::Hex(0x3DBB55), dark = Color::Hex(0x2FA84F);
    constexpr float bushWidth = 160, bushY = 110;
    SceneObject& lawn = game.Add("Lawn");
    // The whole row of ink discs is added before the light row. The light discs are 12 smaller
    // across, which leaves an edge of 6 around the outside, while the ink between neighbours is
    // covered.
    for (const auto& [color, size] : {std::pair(Look::ink, 220.f), std::pair(light, 208.f)})
        for (float x = -pictureWidth / 2; x <= pictureWidth / 2; x += bushWidth)
            AddShape(
                lawn, {x, bushY}, glm::vec2(size), {.kind = ShapeKind::Ellipse, .color = color}, Order::lawn);
    // Fills the hedge from the ground up to the middle of the discs. The extra 220 is the width of
    // an ink disc, so the strip ends where the outermost ones do, at -1070 and 1070.
    AddShape(lawn, {0, bushY / 2}, {pictureWidth + 220, bushY}, {.color = light}, Order::lawn);
    AddShape(lawn, {0, 20}, {pictureWidth + 220, 40}, {.color = dark}, Order::lawn);
    AddFigure(lawn, "sunflower", {0, 80}, 110, Order::lawn);
    for (const float x : {-915.f, 915.f})
        AddFigure(lawn, "tulip", {x, 55}, 80, Order::lawn);
}

SceneObject& AddBuildingSite(SceneObject& game) {
    SceneObject& site = game.Add("BuildingSite");
    // The site starts hidden; the caller gets the object back and can switch it on.
    site.SetActive(false);
    // Centred at half its height, so the sky reaches from 0 to 1080 and fills the picture behind
    // the figures added after it.
    AddShape(site, {0, 540}, {pictureWidth, 1080},
        {.color = Color::Hex(0xD8F3FF), .secondColor = Color::Hex(0x59B8F5)}, Order::theme);
    AddFigure(site, "building-construction", {-600, 500}, 700, Order::theme);
    // Mirrored and smaller, so the same picture doesn't look like a plain repeat.
    AddFigure(site, "building-construction", {680, 400}, 480, Order::theme).isFlippedSideways = true;
    AddFigure(site, "construction", {380, 290}, 240, Order::theme);
    return site;
}

} // namespace WhackAMole
