/*
 * Builds a page of six named fields, in three columns and two rows, each with samples of one kind
 * of drawing. AddField makes a group whose origin is the middle of the field, and the function for
 * that field adds its samples in these local coordinates. The flag goes on rebuilding its mesh in
 * each frame, and a separate component belonging to no field runs through the screen effects on a
 * timer.
 */
#include "app/showcase/DrawingComponents.h"

#include "app/showcase/Paper.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/MeshRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"

#include <glm/gtc/constants.hpp>

namespace {

constexpr glm::vec2 fieldSize {558, 420};

// Middles lie 585 apart across columns and 480 across rows, so column 2, row 1 is at (1545, 770).
// Fields of 558 by 420 leave gaps of 27 and 60 between them.
Paper AddField(const Paper& paper, int column, int row, const std::string& name, const Color& color) {
    const Paper field =
        paper.AddGroup(name, glm::vec2(375, 290) + glm::vec2(column, row) * glm::vec2(585, 480));
    field.AddShape({0, 0}, fieldSize, {.color = color, .cornerRadius = Look::tileRadius});
    // The field's left edge is at -279, so the name starts 36 inside it. The sample texts use the
    // same -243 and line up with it.
    field.AddText({-243, 166}, Look::smallText, name, {}, HorizontalAlignment::Left);
    return field;
}

// share is a part of the full turn: 0 gives (0, -radius) and 0.25 gives (radius, 0).
glm::vec2 OnCircle(float radius, float share) {
    const float angle = share * glm::two_pi<float>();
    return glm::vec2(std::sin(angle), -std::cos(angle)) * radius;
}

// ---- Lines -------------------------------------------------------------------------------------------

void AddCasing(LineRenderer& line) {
    line.casing = Look::casing;
    line.casingColor = Look::ink;
}

void AddLines(const Paper& field) {
    const Paper burst = field.AddGroup("Burst", {-120, -20}, 0.8f);
    // Twelve rays stand 30 degrees apart. The even ones are the long, thick ones in the colour of
    // the ring.
    for (int i = 0; i < 12; ++i) {
        const bool isLong = i % 2 == 0;
        const float share = float(i) / 12;
        AddCasing(burst.AddLine({OnCircle(116, share), OnCircle(isLong ? Look::burstSize / 2 : 156, share)},
            isLong ? 20 : 14, isLong ? Look::sun : white));
    }
    std::vector<glm::vec2> circle;
    // 49 points make 48 pieces. The remainder turns the last index into 0, so the last point
    // equals the first exactly and rounding leaves no gap.
    for (int i = 0; i <= 48; ++i)
        circle.push_back(OnCircle(88, float(i % 48) / 48));
    AddCasing(burst.AddLine(circle, 18, Look::sun));

    LineRenderer& path = field.AddLine({{70, 90}, {130, -130}, {170, 40}, {215, -150}, {235, 60}}, 8, white);
    path.endWidth = 34;
    path.endColor = Look::lime;
}

// ---- Particles ---------------------------------------------------------------------------------------

void AddParticles(const Paper& field) {
    SpriteRenderer& popper = field.AddSprite({-140, 50}, 190, "icons/party-popper");
    popper.object().Add("Confetti").Add<ParticleSystem>([](ParticleSystem& confetti) {
        confetti.transform().SetLocalPosition({40, 50, 0});
        // With lives of 1 to 1.6 seconds, 60 a second keep between 60 and 96 pieces in the air.
        confetti.rate = 60;
        confetti.direction = {25, 70};
        confetti.speed = {0.7f, 1.2f};
        confetti.lifetime = {1, 1.6f};
        confetti.size = {0.02f, 0.045f};
        confetti.spin = {-400, 400};
        confetti.gravity = {0, -1.2f};
        confetti.drag = 1;
        confetti.colors = {Look::sun, Look::lime, white, Look::pool};
        // The values above are in units, while the field is laid out in pixels; this scale leads
        // from one to the other.
        confetti.transform().SetLocalScale(glm::vec3(Look::pixelsPerUnit));
    });
}

// ---- Meshes ------------------------------------------------------------------------------------------

// A flag that waves: its vertices change in every frame.
class Flag : public Component {
    void OnStart() override {
        // Relies on AddMesh, which adds the renderer to this object before the flag.
        mesh_ = object().Find<MeshRenderer>();
        for (int i = 0; i < columns; ++i) {
            const auto first = std::uint16_t(i * 2);
            // Column i owns corners 2i and 2i + 1 and shares the next two with its neighbour; the
            // triangles 0-1-2 and 2-1-3 fill the space between them. The last column ends at
            // corner 49, so OnFrame has to supply 25 pairs in this same order. The indices never
            // change after this.
            for (const int corner : {0, 1, 2, 2, 1, 3})
                mesh_->indices.push_back(std::uint16_t(first + corner));
        }
    }

    void OnFrame() override {
        mesh_->vertices.clear();
        for (int i = 0; i <= columns; ++i) {
            // Runs from 0 beside the pole to 1 at the free end. The wave is multiplied by it, so
            // the flag stays fixed at the pole and swings by up to 22 at the other end.
            const float way = float(i) / columns;
            const float wave = std::sin(way * 7 - float(Now().gameSeconds()) * 4);
            // The cosine is the slope of the sine above, so light and dark move along with the
            // folds, between 0.7 and 1.
            const float shade = 0.85f + 0.15f * std::cos(way * 7 - float(Now().gameSeconds()) * 4);
            // Two corners for each step, at 90 and -130 before the wave is added. The texture
            // points reach 3 and 2, so the picture of two by two pixels repeats into 6 by 4
            // squares.
            for (const float y : {0.0f, 1.0f})
                mesh_->vertices.push_back({.position = {way * 330 - 165, 90 - y * 220 + wave * 22 * way, 0},
                    .texturePoint = {way * 3, y * 2},
                    .color = {shade, shade, shade, 1}});
        }
    }

    static constexpr int columns = 24;
    Ref<MeshRenderer> mesh_;
};

void AddMesh(const Paper& field) {
    // A chessboard of four pixels: one colour on the diagonal, the other beside it.
    Image squares({2, 2});
    for (const int i : {0, 1}) {
        squares.SetPixel(i, i, {255, 211, 26, 255});
        squares.SetPixel(i, 1 - i, {23, 18, 63, 255});
    }
    const auto texture = std::make_shared<Texture>(squares);
    // Blending between so few pixels would smear the squares; Nearest keeps their edges sharp.
    // Repeat is needed because the flag's texture points go beyond 1.
    texture->SetFilter(Filter::Nearest);
    texture->SetWrap(Wrap::Repeat);
    field.AddLine({{-180, -150}, {-180, 110}}, 16, white);
    SceneObject& flag = field.AddGroup("Flag", {0, -40}).object();
    flag.Add<MeshRenderer>().picture = texture;
    flag.Add<Flag>();
}

// ---- Texts -------------------------------------------------------------------------------------------

void AddTexts(const Paper& field) {
    TextRenderer& sentence = field.AddText({-243, -70}, 40,
        "Raise both hands and <color=#FFD31A>hit every disc</color> before its ring has run out.", {},
        HorizontalAlignment::Left);
    sentence.style.weight = FontWeight::Bold;
    // Twice 243, so a sentence that starts at -243 wraps at the same distance on the other side.
    sentence.style.maximumWidth = 486;
    field.AddText(
        {-243, 78}, 60, "举起双手 100", {.outline = 7, .outlineColor = Look::ink}, HorizontalAlignment::Left);
}

// ---- A picture within the picture --------------------------------------------------------------------

// A second camera draws the scene into a texture, which fills a shape.
void AddPictures(SceneObject& scene, const Paper& field) {
    // Camera and shape share this target. 640 by 360 has the same proportions as the shape of 400
    // by 225, so nothing is stretched.
    const auto target = std::make_shared<RenderTarget>(glm::ivec2(640, 360));
    scene.Add("Second camera").Add<Camera>([&](Camera& camera) {
        camera.target = target;
        camera.background = Look::ink;
        // The shape that shows this picture is put on the Overlay layer below. Leaving that layer
        // out keeps the camera from drawing the texture into itself.
        camera.layers = allLayers & ~LayerNamed("Overlay");
        camera.transform().SetLocalPosition({0, 1, -10});
    });
    const ShapeLook look {.picture = PictureRef(target->texture()),
        .cornerRadius = Look::thumbnailRadius,
        .outline = 12,
        .outlineColor = white,
        .shadow = Look::shadow};
    field.AddShape({0, -40}, {400, 225}, look).object().layer = LayerNamed("Overlay");
}

// ---- Effects -----------------------------------------------------------------------------------------

// Shows one after the other.
class Effects : public Component {
    void OnStart() override {
        CallEvery(2, [this] {
            ScreenEffects& effects = ScreenEffects::Current();
            // The counter only grows and its remainder picks the effect, so the six come round
            // again after 12 seconds.
            switch (next_++ % 6) {
            case 0:
                effects.Shake();
                break;
            case 1:
                effects.Shockwave();
                break;
            case 2:
                effects.ChromaticAberration(1);
                break;
            case 3:
                effects.ComicFlash(1);
                break;
            case 4:
                effects.Flash(white, 0.5f);
                break;
            case 5:
                effects.SetBlur(1);
                // Blur stays until it is set back, so it is cleared after one second, well before
                // the next effect.
                CallAfter(1, [] { ScreenEffects::Current().SetBlur(0); });
                break;
            }
        });
    }

    int next_ = 0;
};

void AddShapes(const Paper& field) {
    field.AddShape({-150, -60}, {170, 170},
        {.kind = ShapeKind::Ellipse,
            .color = Look::sun,
            .secondColor = Look::levels[2],
            .shadow = Look::shadow});
    field.AddShape({50, -60}, {150, 170},
        {.color = white, .cornerRadius = 30, .outline = 10, .outlineColor = Look::ink});
    field.AddShape(
        {50, -60}, {90, 90}, {.kind = ShapeKind::Star, .color = Look::magenta, .points = 3, .inner = 0});
    field.AddShape({200, -60}, {130, 130},
        {.kind = ShapeKind::Arc, .color = Look::lime, .thickness = 26, .length = 0.8f});
    field.AddShape({0, 90}, {486, 40},
        {.color = Look::pool,
            .secondColor = Look::magenta,
            .gradient = GradientDirection::Right,
            .cornerRadius = 20});
}

} // namespace

void AddDrawingComponents(SceneObject& scene) {
    const Paper paper(scene);
    AddLines(AddField(paper, 0, 0, "lines", Look::clay));
    AddParticles(AddField(paper, 1, 0, "particles", Look::magenta));
    AddMesh(AddField(paper, 2, 0, "meshes", Look::grass));
    AddTexts(AddField(paper, 0, 1, "texts", Look::mat));
    AddShapes(AddField(paper, 1, 1, "shapes", Look::line));
    // Needs the scene as well as the field, because the second camera is added to the scene itself
    // and not to the paper.
    AddPictures(scene, AddField(paper, 2, 1, "cameras", Look::pool));
    scene.Add("Effects").Add<Effects>();
}
