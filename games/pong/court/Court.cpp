/*
 * Builds the court's objects under one parent and returns references to those that are needed
 * later. The camera comes first, because the walls and frames take their reference to it from the
 * Court. The near plane hangs below the camera, so its stars and figures move and turn with it,
 * and its size has to be set before the walls and frames that are measured by it. LookFromEndOf
 * then puts the camera at one end, and can be called again for the other player.
 */
#include "games/pong/court/Court.h"

#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "games/pong/court/CourtLook.h"
#include "games/pong/court/CourtRenderer.h"

namespace VidirIror {

namespace {

// Enough of them for an upright screen too, and the same ones every time.
class Stars : public Renderer {
public:
    Stars() {
        constexpr int count = 480;
        constexpr glm::vec2 reach(12, 16);
        Random random(7);
        for (int star = 0; star < count; ++star) {
            // Braces evaluate from left to right, so x takes the first random number and y the
            // second. Parentheses would leave that order to the compiler, and the stars could
            // differ between builds.
            const glm::vec2 place = reach * glm::vec2 {random.Between(-1, 1), random.Between(-1, 1)};
            const float diameter = random.Between(0.03f, 0.07f);
            stars_.push_back({Rect::FromCenter(place, glm::vec2(diameter)), random.Between(0.4f, 1)});
        }
    }

    void Draw(Drawing& drawing) override {
        for (const auto& [area, brightness] : stars_)
            drawing.DrawShape(transform().worldMatrix(), area,
                {.kind = ShapeKind::Ellipse, .color = white.WithAlpha(brightness)});
    }

private:
    std::vector<std::pair<Rect, float>> stars_;
};

// The name serves both as the object's name and as the picture's under icons/, so the two have to
// change together.
void AddFigure(SceneObject& plane, const std::string& name, glm::vec2 place, float size, float angle) {
    plane.Add(name).Add<SpriteRenderer>([&](SpriteRenderer& sprite) {
        sprite.transform().SetLocalPosition({place, 0});
        sprite.transform().SetLocalAngle(angle);
        sprite.order = CourtLook::figures;
        sprite.picture = Picture("icons/" + name);
        sprite.size = glm::vec2(size);
    });
}

CourtFrame& AddFrame(SceneObject& parent, const Court& court, const Color& color) {
    return parent.Add("Frame").Add<CourtFrame>([&](CourtFrame& frame) {
        frame.camera = court.camera;
        frame.order = CourtLook::frames;
        frame.size = court.nearPlane.size;
        frame.color = color;
    });
}

void AddSideWalls(SceneObject& parent, Court& court, float halfLength) {
    // Both reach from the court's axis to a wall, and so serve as places and as half widths: the
    // roof sits at up and spreads along right, while the right wall sits at right and spreads
    // along up.
    const glm::vec3 right(court.nearPlane.size.x / 2, 0, 0), up(0, court.nearPlane.size.y / 2, 0);
    const auto add = [&](const char* name, glm::vec3 place, glm::vec3 across, float opacity) -> CourtWall& {
        CourtWall& wall = parent.Add(name).Add<CourtWall>();
        wall.transform().SetLocalPosition(place);
        wall.camera = court.camera;
        wall.order = CourtLook::walls;
        wall.across = across;
        wall.halfLength = halfLength;
        wall.opacity = opacity;
        return wall;
    };
    court.topWall = add("TopWall", up, right, 0.18f).object();
    court.rightWall = add("RightWall", right, up, 0.34f).object();
    court.leftWall = add("LeftWall", -right, up, 0.34f).object();
    CourtWall& floor = add("BottomWall", -up, right, 1);
    floor.hasLanes = true;
    court.bottomWall = floor.object();
}

// Clay, with a white target. It comes up from below the floor.
SceneObject& AddFrontWall(SceneObject& parent, glm::vec2 size, float z) {
    return parent.Add("FrontWall", [&](SceneObject& wall) {
        wall.SetActive(false);
        wall.transform().SetLocalPosition({0, 0, z});
        const auto add = [&](glm::vec2 shapeSize, const ShapeLook& look) {
            ShapeRenderer& shape = wall.Add<ShapeRenderer>();
            // One below the walls, at -51, so that it comes before them in the drawing order and
            // still after the stars at -60.
            shape.order = CourtLook::walls - 1;
            shape.size = shapeSize;
            shape.look = look;
        };
        add(size, {.color = Look::clay});
        for (const float diameter : {6.4f, 3.8f})
            add(glm::vec2(diameter), {.kind = ShapeKind::Arc, .color = white, .thickness = 0.4f});
        add(glm::vec2(1.2f), {.kind = ShapeKind::Ellipse, .color = white});
    });
}

} // namespace

Court AddCourt(SceneObject& parent, const VidirIrorGameSpec& tuning) {
    // The distance from the middle of the court to either paddle plane, and so also half the
    // length of the walls.
    const float planeZ = ToFloat(tuning.paddleSpec.planeZPosition);
    Court court;
    court.camera = parent.Add("Camera").Add<Camera>([](Camera& camera) {
        camera.projection = Projection::Perspective;
        camera.fieldOfView = CourtLook::fieldOfView;
        camera.background = Look::ink;
    });

    SceneObject& nearPlane = court.camera->object().Add("NearPlane");
    // The camera stands cameraDistance from the middle and looks along its own positive z, so the
    // near end lies this far ahead of it. If planeZ were 10, that would be 12.5, and the plane
    // would stand at -22.5 + 12.5 = -10 in the court.
    nearPlane.transform().SetLocalPosition({0, 0, CourtLook::cameraDistance - planeZ});
    court.nearPlane = {nearPlane, ToVector(tuning.environmentSpec.environmentSize)};
    nearPlane.Add<Stars>().order = CourtLook::stars;
    AddFigure(nearPlane, "ringed-planet", {-6.44f, 0.63f}, 2.63f, 0);
    AddFigure(nearPlane, "flying-saucer", {6.8f, 1.81f}, 1.36f, -14);

    AddSideWalls(parent, court, planeZ);
    court.frontWall = AddFrontWall(parent, court.nearPlane.size, planeZ);
    court.paddlePlaneMarks = parent.Add("PaddlePlaneMarks");
    for (const int player : {0, 1}) {
        CourtFrame& mark = AddFrame(*court.paddlePlaneMarks, court, CourtLook::OfPlayer(player));
        mark.transform().SetLocalPosition({0, 0, player == 0 ? -planeZ : planeZ});
        // Near and far are decided by the camera when the frame is drawn, not by the player, so
        // the two marks swap widths when the camera changes ends.
        mark.nearPixels = 14;
        mark.farPixels = 8;
    }
    court.LookFromEndOf(0);
    return court;
}

// The frame starts at its parent's origin with both widths at their default of 11 pixels, so its
// line does not jump in width when it is moved past the middle of the court.
SceneObject& AddDepthFrame(SceneObject& parent, const Court& court) {
    return AddFrame(parent, court, Look::lime).object();
}

// Player 1's camera makes half a turn about the y axis, which keeps up as up but swaps left and
// right: what is at positive x for player 0 is at negative x for player 1. The near plane turns
// along, being the camera's child.
void Court::LookFromEndOf(int player) const {
    camera->transform().SetLocalPosition(
        {0, 0, player == 0 ? -CourtLook::cameraDistance : CourtLook::cameraDistance});
    camera->transform().SetLocalRotation(
        glm::angleAxis(player == 0 ? 0 : glm::pi<float>(), glm::vec3(0, 1, 0)));
}

} // namespace VidirIror
