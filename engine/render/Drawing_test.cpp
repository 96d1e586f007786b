/*
 * Draws small scenes through a camera into a picture of 200 x 100 pixels and compares single
 * pixels with the expected colours. The fixture is itself the world in which the scene lives;
 * tests add renderers, call Draw and look up world positions with At. Each Draw renders anew, so a
 * test can change something and look again. A few tests count draw calls instead, and the last two
 * go on to standby and the change of scenes.
 */
#include "engine/device/Standby.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawing.h"
#include "engine/render/RenderList.h"
#include "engine/render/RenderQuality.h"
#include "engine/render/Screen.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/MeshRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/render/text/GlyphAtlas.h"
#include "engine/testing/TestWorld.h"

#include <epoxy/gl.h>
#include <gmock/gmock.h>

namespace {

constexpr Color red {1, 0, 0, 1};
constexpr Color green {0, 1, 0, 1};
constexpr Color blue {0, 0, 1, 1};

// A picture of 200 x 100 pixels that shows 4 x 2 world units, (0, 0) in its middle.
class DrawingTest : public testing::Test, public TestWorld {
protected:
    Image Draw() {
        camera.DrawInto(target);
        return target.Read();
    }

    static glm::ivec4 At(const Image& picture, glm::vec2 position) {
        // Rows count from the top, so y is negated before the middle moves to (2, 1). At 50 pixels
        // per unit (-1, 0.5) becomes pixel (50, 25).
        const glm::vec2 pixel = (position * glm::vec2(1, -1) + glm::vec2(2, 1)) * 50.0f;
        return picture.Pixel(int(pixel.x), int(pixel.y));
    }

    SpriteRenderer& AddBox(glm::vec3 point, const Color& color, float size = 1) {
        auto& sprite = ActiveScene().Add("Box").Add<SpriteRenderer>();
        sprite.size = {size, size};
        sprite.color = color;
        sprite.transform().SetPosition(point);
        return sprite;
    }

    // The world is a base class and thus complete before this member asks for its scene.
    Camera& camera = ActiveScene().Add("Camera").Add<Camera>();
    RenderTarget target {{200, 100}};
};

const glm::ivec4 isBlack {0, 0, 0, 255}, isRed {255, 0, 0, 255}, isGreen {0, 255, 0, 255},
    isBlue {0, 0, 255, 255};

} // namespace

TEST_F(DrawingTest, PutsThingsWhereTheyAreInTheWorld) {
    AddBox({-1, 0.5f, 0}, red);
    AddBox({1, -0.5f, 0}, blue);
    const Image picture = Draw();
    EXPECT_EQ(At(picture, {-1, 0.5f}), isRed);
    EXPECT_EQ(At(picture, {1, -0.5f}), isBlue);
    // An empty corner: in a picture mirrored along one axis, one of the boxes would be here.
    EXPECT_EQ(At(picture, {-1, -0.5f}), isBlack);
}

TEST_F(DrawingTest, CoversByOrderThenDistanceThenCreation) {
    AddBox({0, 0, 0}, red);
    SpriteRenderer& second = AddBox({0, 0, 0}, green);
    // Created last and still covered, because distance counts before creation.
    SpriteRenderer& farther = AddBox({0, 0, 1}, blue);
    EXPECT_EQ(At(Draw(), {0, 0}), isGreen);
    second.object().SetActive(false);
    EXPECT_EQ(At(Draw(), {0, 0}), isRed);
    second.object().SetActive(true); // it keeps its place
    EXPECT_EQ(At(Draw(), {0, 0}), isGreen);
    // Now the farthest is on top, since order counts before distance.
    farther.order = 1;
    EXPECT_EQ(At(Draw(), {0, 0}), isBlue);
}

TEST_F(DrawingTest, CamerasLeaveLayersOut) {
    AddBox({0, 0, 0}, red).object().layer = LayerNamed("Overlay");
    // Layers are bits: this clears the one and leaves the camera's others as they are.
    camera.layers &= ~LayerNamed("Overlay");
    EXPECT_EQ(At(Draw(), {0, 0}), isBlack);
    camera.layers |= LayerNamed("Overlay");
    EXPECT_EQ(At(Draw(), {0, 0}), isRed);
}

TEST_F(DrawingTest, PicturesStandUprightAndMayBeFlipped) {
    Image quarters({2, 2});
    quarters.SetPixel(0, 0, {255, 0, 0, 255});
    quarters.SetPixel(1, 0, {0, 255, 0, 255});
    quarters.SetPixel(0, 1, {0, 0, 255, 255});
    quarters.SetPixel(1, 1, {255, 255, 255, 255});
    const auto texture = std::make_shared<Texture>(quarters);
    // Keeps the four texels sharp; blended, the colours wouldn't be exact.
    texture->SetFilter(Filter::Nearest);
    SpriteRenderer& sprite = AddBox({0, 0, 0}, white);
    sprite.picture = texture;

    Image picture = Draw();
    EXPECT_EQ(At(picture, {-0.25f, 0.25f}), isRed);
    EXPECT_EQ(At(picture, {0.25f, 0.25f}), isGreen);
    EXPECT_EQ(At(picture, {-0.25f, -0.25f}), isBlue);
    // The flips add up from here on. Red goes from the upper left to the upper right, back again
    // through the negative scale, then down to the lower left.
    sprite.isFlippedSideways = true;
    EXPECT_EQ(At(Draw(), {0.25f, 0.25f}), isRed);
    sprite.transform().SetLocalScale({-1, 1, 1});
    EXPECT_EQ(At(Draw(), {-0.25f, 0.25f}), isRed);
    sprite.isFlippedUpsideDown = true;
    EXPECT_EQ(At(Draw(), {-0.25f, -0.25f}), isRed);
}

TEST_F(DrawingTest, TransparencyMixesColors) {
    AddBox({0, 0, 0}, red);
    AddBox({0, 0, 0}, blue.WithAlpha(0.5f));
    // Half of the red remains and half of the blue is added, about 128 each, on a background that
    // stays opaque.
    const glm::ivec4 mixed = At(Draw(), {0, 0});
    EXPECT_NEAR(mixed.r, 128, 1);
    EXPECT_NEAR(mixed.b, 128, 1);
    EXPECT_EQ(mixed.a, 255);

    camera.background = transparent; // a picture to be laid over another one
    // Leaves only the pale blue box. Its blue reads 255 at an alpha of 128, so the picture is read
    // back without the opacity multiplied into the colours.
    scenes.root().FindNamed("Box")->SetActive(false);
    EXPECT_NEAR(At(Draw(), {0, 0}).a, 128, 1);
    EXPECT_EQ(At(Draw(), {0, 0}).b, 255);
}

// Every kind of shape, with a point inside and one outside of its edge.
TEST_F(DrawingTest, ShapesHaveTheirForms) {
    struct Case {
        const char* name;
        ShapeLook look;
        glm::vec2 inside;
        glm::vec2 outside;
    };
    // The points lie close to the edge on both sides. On the circle of radius 0.5, (0.33, 0.33) is
    // 0.47 from the middle and (0.38, 0.38) is 0.54. The flat side of the hexagon lies at 0.5 *
    // cos(30°) = 0.433, between 0.40 and 0.46.
    const Case cases[] = {
        {"box", {.cornerRadius = 0}, {0.46f, 0.46f}, {0.54f, 0}},
        {"round box", {.cornerRadius = 0.5f}, {0.46f, 0}, {0.4f, 0.4f}},
        {"circle", {.kind = ShapeKind::Ellipse}, {0.33f, 0.33f}, {0.38f, 0.38f}},
        {"ring", {.kind = ShapeKind::Arc, .thickness = 0.1f}, {0, -0.45f}, {0, 0.36f}},
        {"quarter of a ring", {.kind = ShapeKind::Arc, .thickness = 0.1f, .length = 0.25f}, {0.32f, 0.32f},
            {-0.32f, 0.32f}},
        {"last quarter", {.kind = ShapeKind::Arc, .thickness = 0.1f, .start = 0.75f, .length = 0.25f},
            {-0.32f, 0.32f}, {0.32f, 0.32f}},
        {"star", {.kind = ShapeKind::Star, .points = 4, .inner = 0.3f}, {0, 0.42f}, {0.25f, 0.25f}},
        {"hexagon", {.kind = ShapeKind::Star, .points = 6, .inner = 0}, {0.4f, 0}, {0.46f, 0}},
    };
    auto& shape = ActiveScene().Add("Shape").Add<ShapeRenderer>();
    for (const Case& known : cases) {
        shape.look = known.look;
        shape.look.color = red;
        const Image picture = Draw();
        EXPECT_EQ(At(picture, known.inside), isRed) << known.name;
        EXPECT_EQ(At(picture, known.outside), isBlack) << known.name;
    }
}

TEST_F(DrawingTest, ShapesHaveOutlinesGapsGradientsAndShadows) {
    auto& shape = ActiveScene().Add("Shape").Add<ShapeRenderer>();
    // From the middle: filling to 0.5, gap to 0.7, outline to 0.9.
    shape.look = {.color = red, .outline = 0.2f, .outlineColor = blue, .outlineGap = 0.2f, .gapColor = green};
    Image picture = Draw();
    EXPECT_EQ(At(picture, {0.4f, 0}), isRed);
    EXPECT_EQ(At(picture, {0.6f, 0}), isGreen);
    EXPECT_EQ(At(picture, {0.8f, 0}), isBlue);
    EXPECT_EQ(At(picture, {1, 0}), isBlack);

    // Runs from x = -0.5 to 0.5, so the two points are at a quarter and at three quarters: 64 and
    // 192.
    shape.look = {.color = black, .secondColor = red, .gradient = GradientDirection::Right};
    picture = Draw();
    EXPECT_NEAR(At(picture, {-0.25f, 0}).r, 64, 4);
    EXPECT_NEAR(At(picture, {0.25f, 0}).r, 192, 4);

    camera.background = white;
    // The shadow's lower edge lies at -0.5 - 0.5 = -1. At -0.85 it is still full, at -0.99 about
    // half gone in the blur.
    shape.look = {.color = red, .shadow = Shadow {.offset = {0, -0.5f}, .blur = 0.1f, .color = black}};
    picture = Draw();
    EXPECT_EQ(At(picture, {0, -0.45f}), isRed);
    EXPECT_EQ(At(picture, {0, -0.85f}), isBlack);
    EXPECT_NEAR(At(picture, {0, -0.99f}).r, 128, 40);

    RenderQuality::Current().shadows = ShadowQuality::HardOnly;
    // Without blur it is still full at -0.95. Once disabled, the white background shows.
    EXPECT_EQ(At(Draw(), {0, -0.95f}), isBlack);
    RenderQuality::Current().shadows = ShadowQuality::Disable;
    EXPECT_EQ(At(Draw(), {0, -0.85f}).r, 255);
}

// They are drawn in several pieces.
TEST_F(DrawingTest, LargeShapesShowNoSeams) {
    // Half opacity gives mistakes away: over black, red reads 128, but 191 where two pieces
    // overlap and 0 in a gap.
    const Color pale = red.WithAlpha(0.5f);
    const ShapeLook looks[] = {{.color = pale, .cornerRadius = 0.3f},
        {.kind = ShapeKind::Ellipse, .color = pale},
        {.color = pale,
            .picture = std::make_shared<Texture>(Image({4, 4}, std::vector<std::uint8_t>(64, 255)))}};
    auto& shape = ActiveScene().Add("Shape").Add<ShapeRenderer>();
    // 150.5 x 96.5 pixels, so the edges don't fall on pixel borders and the cut has to be rounded.
    shape.size = {3.01f, 1.93f};
    for (const ShapeLook& look : looks) {
        shape.look = look;
        const Image picture = Draw();
        for (float x = -1.5f; x < 1.5f; x += 0.02f)
            for (float y = -0.95f; y < 0.95f; y += 0.02f) {
                // Within 0.48 of the size lies inside even the ellipse and clear of its soft edge,
                // so one condition serves all three looks.
                const bool isInside = glm::length(glm::vec2(x, y) / shape.size) < 0.48f;
                if (isInside)
                    ASSERT_NEAR(At(picture, {x, y}).r, 128, 1) << int(look.kind) << " " << x << " " << y;
            }
    }

    shape.look = {.color = black, .secondColor = red, .gradient = GradientDirection::Right};
    const Image gradient = Draw();
    // The value expected at the pixel's middle. For x = 30: (30.5 - 100) / 150.5 * 255 + 127.5 =
    // 9.7. A jump between the pieces and the quad inside them would break the line.
    for (int x = 30; x < 170; ++x)
        EXPECT_NEAR(
            gradient.Pixel(x, 50).r, (float(x) + 0.5f - 100) / (50 * shape.size.x) * 255 + 127.5f, 1.5f);
}

TEST_F(DrawingTest, LargeOutlinesLeaveTheirMiddleFree) {
    // Lies behind and fills the whole picture, so every place left open shows green.
    AddBox({0, 0, 1}, green, 4);
    auto& shape = ActiveScene().Add("Shape").Add<ShapeRenderer>();
    shape.size = {3, 1.6f};
    shape.look = {.color = transparent, .outline = 0.1f, .outlineColor = blue};
    const Image picture = Draw();
    // The middle stays open up to the filling's edge at x = 1.5, where the outline of 0.1 begins.
    EXPECT_EQ(At(picture, {0, 0}), isGreen);
    EXPECT_EQ(At(picture, {1.45f, 0.75f}), isGreen);
    EXPECT_EQ(At(picture, {1.55f, 0.75f}), isBlue);
    // A ring from 0.85 to 0.95 around the middle.
    shape.size = {1.9f, 1.9f};
    shape.look = {.kind = ShapeKind::Arc, .color = red, .thickness = 0.1f};
    EXPECT_EQ(At(Draw(), {0, 0}), isGreen);
    EXPECT_EQ(At(Draw(), {0, 0.9f}), isRed);
}

TEST_F(DrawingTest, OutlinesOfTextStayRoundWhenTheyAreTooWide) {
    ActiveScene().Add("Dot").Add<TextRenderer>([](TextRenderer& dot) {
        dot.text = ".";
        dot.style.size = 1.5f;
        // An outline of a whole unit is far more than the atlas has room for, so the glyph's
        // margin limits it.
        dot.paint = {.color = red, .outline = 1, .outlineColor = blue};
    });
    const Image picture = Draw();
    // Starts inside out, then grows to the box around every pixel with some blue.
    glm::ivec2 first(picture.size()), last(0);
    for (int y = 0; y < picture.size().y; ++y)
        for (int x = 0; x < picture.size().x; ++x)
            if (picture.Pixel(x, y).b > 0) {
                first = glm::min(first, glm::ivec2(x, y));
                last = glm::max(last, glm::ivec2(x, y));
            }
    // Makes sure that there is enough outline for the next check to mean something.
    ASSERT_GT(last.x - first.x, 20);
    // A round outline leaves the corner of its box free. One cut off at the edge of its quad would
    // fill it.
    EXPECT_EQ(picture.Pixel(first.x + 1, first.y + 1).b, 0);
}

TEST_F(DrawingTest, ClippingAndOpacityNest) {
    class Cut : public Renderer {
        void Draw(Drawing& drawing) override {
            const Rect all = Rect::FromCenter({0, 0}, {4, 2});
            // A radius of 1 on an area of 2 x 2 makes a circle.
            const Drawing::Clip outer(drawing, glm::mat4(1), Rect::FromCenter({0, 0}, {2, 2}), 1);
            {
                // Has no round corners of its own, so the circle still applies in the right half.
                const Drawing::Clip inner(drawing, glm::mat4(1), {{0, -1}, {2, 1}});
                const Drawing::Opacity half(drawing, 0.5f);
                drawing.DrawPicture(glm::mat4(1), all, {}, red);
            }
            // Outside of the inner block: full opacity and only the circle again.
            drawing.DrawPicture(glm::mat4(1), Rect {{-2, -1}, {0, 1}}, {}, blue);
        }
    };
    ActiveScene().Add("Cut").Add<Cut>();
    const Image picture = Draw();
    EXPECT_NEAR(At(picture, {0.5f, 0}).r, 128, 1);
    EXPECT_EQ(At(picture, {-0.5f, 0}), isBlue);
    // (0.9, 0.9) is 1.27 from the middle, within both squares but outside of the circle. The next
    // line asks the same of the blue side.
    EXPECT_EQ(At(picture, {0.9f, 0.9f}), isBlack);
    EXPECT_EQ(At(picture, {-0.9f, 0.9f}), isBlack);
    EXPECT_EQ(At(picture, {1.2f, 0}), isBlack);
}

TEST_F(DrawingTest, WhatIsScrolledAwayCostsNothing) {
    class List : public Renderer {
        void Draw(Drawing& drawing) override {
            const Drawing::Clip clip(drawing, glm::mat4(1), Rect::FromCenter({0, 0}, {2, 1}));
            // Only row 0 meets the clip from -0.5 to 0.5; its neighbours begin at 0.6. Shapes and
            // pictures alternate, so drawing all the rows would take far more than two calls.
            for (int row = -50; row < 50; ++row) {
                const Rect area = Rect::FromCenter({0, float(row)}, {1, 0.8f});
                drawing.DrawShape(glm::mat4(1), area, {.color = red});
                drawing.DrawPicture(glm::mat4(1), area.Grown(-0.2f), {}, blue);
            }
        }
    };
    ActiveScene().Add("List").Add<List>();
    const Image picture = Draw();
    EXPECT_EQ(At(picture, {0, 0}), isBlue);
    EXPECT_EQ(At(picture, {0.4f, 0.3f}), isRed);
    EXPECT_EQ(RenderList::Current().callCount(), 2);
}

// Where two pieces of a pale line meet, it must not be darker.
TEST_F(DrawingTest, LinesAreEvenAtTheirCorners) {
    auto& line = ActiveScene().Add("Line").Add<LineRenderer>();
    // A V whose pieces meet at (0, -0.5). The positions below lie on both arms, on the corner
    // itself and close beside it, where pieces that overlap would read 191 instead of 128.
    line.points = {{-1, 0.5f, 0}, {0, -0.5f, 0}, {1, 0.5f, 0}};
    line.SetWidth(0.3f);
    line.SetColor(red.WithAlpha(0.5f));
    const Image picture = Draw();
    for (const glm::vec2 position :
        {glm::vec2(-0.5f, 0), {0, -0.5f}, {0, -0.42f}, {0.02f, -0.55f}, {0.5f, 0}})
        EXPECT_NEAR(At(picture, position).r, 128, 2) << position.x << " " << position.y;
    // Half the width is 0.15, so the round corner ends at -0.65.
    EXPECT_EQ(At(picture, {0, -0.7f}), isBlack);
    EXPECT_EQ(At(picture, {0, 0}), isBlack);
}

TEST_F(DrawingTest, ALineRepeatsItsPictureByItsShapeOrByAGivenLength) {
    Image pixels({2, 1});
    pixels.SetPixel(0, 0, {255, 0, 0, 255});
    pixels.SetPixel(1, 0, {0, 255, 0, 255});
    const auto texture = std::make_shared<Texture>(pixels);
    texture->SetFilter(Filter::Nearest);
    texture->SetWrap(Wrap::Repeat);
    auto& line = ActiveScene().Add("Line").Add<LineRenderer>();
    // At a width of 0.3 a 2:1 picture is 0.6 long. The point at 0.1 is 1.1 from the start, 0.5
    // into the second repeat and thus in its green half. With a length of 0.5 it is 0.1 into the
    // third, which is red.
    line.points = {{-1, 0, 0}, {1, 0, 0}};
    line.SetWidth(0.3f);
    line.picture = texture;
    EXPECT_EQ(At(Draw(), {0.1f, 0}), isGreen); // in the second half of 0.6 units
    line.pictureLength = 0.5f;
    EXPECT_EQ(At(Draw(), {0.1f, 0}), isRed);
}

TEST_F(DrawingTest, ManySpritesOfOnePictureNeedOneCall) {
    // Same program, no texture and no clipping: everything that splits a batch stays equal.
    for (int i = 0; i < 5000; ++i)
        AddBox({0, 0, 0}, red, 0.01f);
    Draw();
    EXPECT_EQ(RenderList::Current().callCount(), 1);
}

TEST_F(DrawingTest, ARendererThatFailsDisturbsNobody) {
    class Broken : public Renderer {
        void Draw(Drawing&) override { throw std::runtime_error("no ink"); }
    };
    ActiveScene().Add("Broken").Add<Broken>();
    AddBox({0, 0, 0}, red);
    EXPECT_EQ(At(Draw(), {0, 0}), isRed);
    // The exception ends only its own renderer, and its message is still reported.
    EXPECT_EQ(TakeErrors(), std::vector<std::string> {"no ink"});
}

TEST_F(DrawingTest, AdditiveRenderersAddTheirLight) {
    AddBox({0, 0, 0}, red);
    // Covers the right half of the red box. Where they meet, green joins red and makes yellow.
    AddBox({0.5f, 0, 0}, green).blending = Blending::Additive;
    AddBox({-0.7f, 0, 0}, blue);
    const Image picture = Draw();
    EXPECT_EQ(At(picture, {0.2f, 0}), glm::ivec4(255, 255, 0, 255));
    // The blue box is drawn after the additive one and covers red completely, so blending is back
    // to normal for it.
    EXPECT_EQ(At(picture, {-0.4f, 0}), isBlue);
}

TEST_F(DrawingTest, InPerspectiveNearTrianglesCoverFarOnes) {
    camera.projection = Projection::Perspective;
    MeshRenderer& mesh = ActiveScene().Add("Mesh").Add<MeshRenderer>();
    // The nearer triangle comes first in the list. By order alone the red one would cover it, so
    // depth must decide.
    for (const auto& [z, color] : {std::pair(2.0f, green), std::pair(3.0f, red)})
        for (const glm::vec2 corner : {glm::vec2(-1, -1), glm::vec2(1, -1), glm::vec2(0, 1)})
            mesh.vertices.push_back({.position = {corner, z}, .color = color});
    mesh.indices = {0, 1, 2, 3, 4, 5};
    EXPECT_EQ(At(Draw(), {0, 0}), isGreen);
}

TEST_F(DrawingTest, ParticlesFlyInDepthFaceTheViewerAndChangeColour) {
    camera.projection = Projection::Perspective;
    camera.transform().SetPosition({-2, 0, 1});
    // Looks along x at the point (0, 0, 1), across the particle's path. A particle that didn't
    // turn to the viewer would be seen edge on.
    camera.transform().SetRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(0, 1, 0)));
    ParticleSystem& particles = ActiveScene().Add("Particles").Add<ParticleSystem>();
    particles.speed = {0, 0};
    particles.forwardSpeed = {2, 2};
    particles.size = {0.5f, 0.5f};
    particles.endOpacity = 1;
    particles.colorOverLife = {red, green, blue};
    particles.Emit(1);
    // The particle starts 1 unit beside the middle. After 0.5 seconds at a speed of 2 it has
    // reached it, halfway through its colours.
    EXPECT_EQ(At(Draw(), {0, 0}), isBlack);
    Step(0.5f);
    EXPECT_EQ(At(Draw(), {0, 0}), isGreen);
}

// Some graphics cards forget their textures in a standby.
TEST_F(DrawingTest, PicturesAndTextsComeBackAfterAStandby) {
    // Overwrites a texture with 255 behind the engine's back, as if the card had lost it. The
    // mipmaps are made anew, so no smaller copy keeps the old picture.
    const auto lose = [](unsigned texture, glm::ivec2 size, GLenum format) {
        const std::vector<std::uint8_t> noise(std::size_t(size.x) * size.y * 4, 255);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size.x, size.y, format, GL_UNSIGNED_BYTE, noise.data());
        glGenerateMipmap(GL_TEXTURE_2D);
    };
    Screen::Current().Show(*this);
    // Three sources have to come back: pixels made in code, a picture loaded by name, and glyphs
    // in the atlas.
    const auto painted = std::make_shared<Texture>(Image({1, 1}, {0, 255, 0, 255}));
    AddBox({-1.5f, 0, 0}, white).picture = painted;
    const PictureRef loaded = AddBox({-0.5f, 0, 0}, white).picture = Picture("icons/star");
    ActiveScene().Add("Text").Add<TextRenderer>([](TextRenderer& text) {
        text.transform().SetPosition({1, 0, 0});
        text.text = "7";
        text.style.size = 1;
    });
    const Image before = Draw();

    lose(painted->id(), painted->size(), GL_RGBA);
    lose(loaded.texture->id(), loaded.texture->size(), GL_RGBA);
    lose(GlyphAtlas::Current().texture(), {2048, 512}, GL_RED);
    // First proves that the damage can be seen; otherwise the comparison after the standby would
    // say nothing.
    EXPECT_THAT(Draw().bytes(), testing::Not(testing::ElementsAreArray(before.bytes())));
    Standby::Current().ended.Raise();
    EXPECT_THAT(Draw().bytes(), testing::ElementsAreArray(before.bytes()));
}

TEST_F(DrawingTest, TheNextSceneFreesUnusedPicturesAndLiftsTheVeil) {
    // Only a weak reference is kept here, so the test itself doesn't hold the picture; the box in
    // the old scene does.
    const std::weak_ptr<Texture> unused = (AddBox({0, 0, 0}, red).picture = Picture("signs/play")).texture;
    const PictureRef held = Picture("signs/stop");
    ScreenEffects::Current().SetVeil(red);
    scenes.Register("Next", [](SceneObject& scene) { scene.Add<Camera>(); });
    Forget(scenes.Load("Next", LoadMode::Single));
    Step(0.1f);
    Step(0.1f);
    EXPECT_TRUE(unused.expired());
    // The picture that is still held stays loaded, and asking for it again gives the same one.
    EXPECT_EQ(Picture("signs/stop"), held);
    // The new scene is empty, so a veil left over would show as red.
    EXPECT_EQ(glm::ivec4(Screen::Current().Screenshot().Pixel(5, 5)), isBlack);
}
