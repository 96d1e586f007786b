#include "engine/render/Drawing.h"

#include "engine/core/Time.h"
#include "engine/render/gl/FullPicture.h"
#include "engine/render/gl/Shaders.h"
#include "engine/render/text/GlyphAtlas.h"

#include <epoxy/gl.h>
#include <glm/gtc/constants.hpp>

// What is to be drawn is first written into plain lists. Neighbours that need the same program, texture and
// clipping share a batch, which is one call to the graphics card. At the end, the lists are sent at once and
// the batches drawn in order.

// ---- Lists -------------------------------------------------------------------------------------------

void Drawing::Begin(const Surface& surface, const glm::mat4& view) {
    surface_ = surface;
    view_ = view;
    if (surface.framebuffer != screenFramebuffer) // the first row of a texture is the top one
        for (int column = 0; column < 4; ++column)
            view_[column].y = -view_[column].y;

    GlyphAtlas::Current().MakeRoomIfFull();
    opacity_ = 1;
    clip_ = 0;
    callCount_ = 0;
    clips_.assign(1, {.pixels = {{0, 0}, surface.size}});
    batches_.clear();
    pictures_.clear();
    triangles_.clear();
    glyphs_.clear();
    shapes_.clear();
}

void Drawing::BeginPixels(const Surface& surface) {
    const glm::vec2 size = surface.size;
    Begin(surface,
        {glm::vec4(2 / size.x, 0, 0, 0), glm::vec4(0, 2 / size.y, 0, 0), glm::vec4(0),
            glm::vec4(-1, -1, 0, 1)});
}

Drawing::Batch& Drawing::BatchFor(Kind kind, const std::shared_ptr<Texture>& texture, std::size_t first) {
    if (batches_.empty() || batches_.back().kind != kind || batches_.back().texture != texture
        || batches_.back().clip != clip_)
        batches_.push_back({kind, texture, clip_, first, 0});
    return batches_.back();
}

Drawing::PackedColor Drawing::Pack(const Color& color) const {
    const auto pack = [](float part) { return PackedColor(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    const float opacity = color.alpha * opacity_;
    return pack(color.red * opacity) | pack(color.green * opacity) << 8 | pack(color.blue * opacity) << 16
        | pack(opacity) << 24;
}

glm::vec2 Drawing::ToPixels(const glm::mat4& place, glm::vec2 point) const {
    const glm::vec4 clip = view_ * (place * glm::vec4(point, 0, 1));
    return (glm::vec2(clip) / clip.w * 0.5f + 0.5f) * glm::vec2(surface_.size);
}

Rect Drawing::AreaInPixels(const glm::mat4& place, const Rect& area) const {
    const glm::vec2 corners[] = {area.min, {area.max.x, area.min.y}, area.max, {area.min.x, area.max.y}};
    Rect around {
        glm::vec2(std::numeric_limits<float>::max()), glm::vec2(std::numeric_limits<float>::lowest())};
    for (const glm::vec2 corner : corners) {
        const glm::vec2 pixel = ToPixels(place, corner);
        around = around.Union({pixel, pixel});
    }
    return around;
}

// A long list has most of its items outside of what it shows. Without clipping, it isn't worth the question.
bool Drawing::IsClippedAway(const glm::mat4& place, const Rect& area) const {
    return clip_ != 0 && AreaInPixels(place, area).Intersection(clips_[clip_].pixels).IsEmpty();
}

// In place of none.
static const PictureRef& WhitePixel() {
    static const PictureRef& pixel = *new PictureRef(std::make_shared<Texture>([] {
        Image image(glm::ivec2(1));
        image.SetPixel(0, 0, glm::u8vec4(255));
        return image;
    }()));
    return pixel;
}

void Drawing::DrawPicture(
    const glm::mat4& place, const Rect& area, const PictureRef& picture, const Color& tint) {
    if (IsClippedAway(place, area))
        return;
    const std::shared_ptr<Texture>& texture = picture ? picture.texture : WhitePixel().texture;
    BatchFor(Kind::Pictures, texture, pictures_.size()).count += 4;

    const PackedColor color = Pack(tint);
    const glm::vec3 corner =
        glm::vec3(place[3]) + glm::vec3(place[0]) * area.min.x + glm::vec3(place[1]) * area.min.y;
    const glm::vec3 right = glm::vec3(place[0]) * area.width();
    const glm::vec3 up = glm::vec3(place[1]) * area.height();
    const glm::vec2 topLeft = picture.topLeft;
    const glm::vec2 bottomRight = picture.bottomRight;
    const PictureVertex corners[] = {
        {corner, {topLeft.x, bottomRight.y}, color},
        {corner + right, bottomRight, color},
        {corner + up, topLeft, color},
        {corner + right + up, {bottomRight.x, topLeft.y}, color},
    };
    pictures_.insert(pictures_.end(), std::begin(corners), std::end(corners));
}

void Drawing::DrawMesh(const glm::mat4& place, std::span<const Vertex> vertices,
    std::span<const std::uint16_t> indices, const PictureRef& picture, const Color& tint) {
    if (indices.empty())
        return;
    const PictureRef& shown = picture ? picture : WhitePixel();
    BatchFor(Kind::Triangles, shown.texture, triangles_.size()).count += indices.size();
    for (const std::uint16_t index : indices) {
        const Vertex& vertex = vertices[index];
        triangles_.push_back({glm::vec3(place * glm::vec4(vertex.position, 1)),
            glm::mix(shown.topLeft, shown.bottomRight, vertex.texturePoint), Pack(vertex.color * tint)});
    }
}

void Drawing::DrawText(
    const glm::mat4& place, glm::vec2 lowerLeft, const TextBlock& text, const TextPaint& paint) {
    const float margin = text.style().size + paint.outline; // glyphs may reach beyond their lines
    if (IsClippedAway(place, Rect::FromSize(lowerLeft, text.size()).Grown(margin)))
        return;
    if (paint.outline > 0) // those of all glyphs lie beneath all glyphs
        DrawGlyphs(place, lowerLeft, text, paint.outlineColor, paint.outline);
    DrawGlyphs(place, lowerLeft, text, paint.color, 0);
}

// How high a bouncing glyph is just now, as a share of its size. A wave goes through the text.
static float BounceAt(float place) {
    constexpr float height = 0.12f, jumpsInSecond = 2;
    const float jump = float(std::fmod(Now().gameSeconds() * jumpsInSecond, 1)) - place * 0.2f;
    return height * std::abs(std::sin(jump * glm::pi<float>()));
}

void Drawing::DrawGlyphs(
    const glm::mat4& place, glm::vec2 lowerLeft, const TextBlock& text, const Color& color, float outline) {
    const PackedColor packedColor = Pack(color);
    const float size = text.style().size;
    for (const TextBlock::Glyph& glyph : text.glyphs()) {
        if (!GlyphAtlas::Current().Ensure(*glyph.image))
            continue;
        // There is room for an outline around every glyph; what isn't needed is left out.
        const float texelsPerUnit = glyph.image->font.texelsPerSize() / size;
        const float growth = outline * texelsPerUnit;
        const float unneeded = std::max(GlyphAtlas::margin - growth - 1, 0.0f);
        const glm::vec2 pen =
            lowerLeft + glyph.pen + glm::vec2(0, glyph.bounces ? BounceAt(glyph.pen.x / size) * size : 0);
        const Rect area =
            Rect {pen + glyph.image->bounds.min * size, pen + glyph.image->bounds.max * size}.Grown(
                -unneeded / texelsPerUnit);
        const glm::vec2 topLeft = glm::vec2(glyph.image->topLeft) + unneeded;
        const glm::vec2 bottomRight = glm::vec2(glyph.image->topLeft + glyph.image->size) - unneeded;
        const bool hasOwnColor = glyph.color && outline == 0;
        const PackedColor shown =
            hasOwnColor ? Pack(glyph.color->WithAlpha(glyph.color->alpha * color.alpha)) : packedColor;

        const auto onPlane = [&](float x, float y) {
            return glm::vec3(place[3] + place[0] * x + place[1] * y);
        };
        const GlyphVertex corners[] = {
            {onPlane(area.min.x, area.min.y), {topLeft.x, bottomRight.y}, shown, growth},
            {onPlane(area.max.x, area.min.y), bottomRight, shown, growth},
            {onPlane(area.min.x, area.max.y), topLeft, shown, growth},
            {onPlane(area.max.x, area.max.y), {bottomRight.x, topLeft.y}, shown, growth},
        };
        BatchFor(Kind::Glyphs, nullptr, glyphs_.size()).count += 4;
        glyphs_.insert(glyphs_.end(), std::begin(corners), std::end(corners));
    }
}

// ---- Shapes ------------------------------------------------------------------------------------------

void Drawing::AddShape(const Shape& shape, Kind kind, const std::shared_ptr<Texture>& texture) {
    BatchFor(kind, texture, shapes_.size()).count += 1;
    shapes_.push_back(shape);
}

// The values that tell the shader what form it is; see there.
static void SetForm(glm::vec4& form, glm::vec4& ends, const ShapeLook& look, glm::vec2 halfSize) {
    const float radius = std::min(halfSize.x, halfSize.y);
    switch (look.kind) {
    case ShapeKind::Box:
        form.x = std::min(look.cornerRadius, radius);
        break;
    case ShapeKind::Ellipse:
        break;
    case ShapeKind::Arc: {
        const float middle = glm::two_pi<float>() * (look.start + look.length / 2);
        const float half = glm::pi<float>() * std::min(look.length, 1.0f);
        form = {std::sin(middle), std::cos(middle), std::sin(half), std::cos(half)};
        ends.x = look.thickness / 2;
        break;
    }
    case ShapeKind::Star: {
        const float halfAngle = glm::pi<float>() / float(look.points);
        const float inner = look.inner > 0 ? look.inner : std::cos(halfAngle);
        form = {halfAngle, inner * radius - look.cornerRadius, radius - look.cornerRadius, look.cornerRadius};
        break;
    }
    }
}

void Drawing::DrawShape(const glm::mat4& place, const Rect& area, const ShapeLook& look) {
    if (area.IsEmpty() || (look.kind == ShapeKind::Arc && look.length <= 0))
        return;
    const Shadow shadowLook = look.shadow.value_or(Shadow {});
    const float margin = look.outline + look.outlineGap + shadowLook.blur + glm::length(shadowLook.offset);
    if (IsClippedAway(place, area.Grown(margin)))
        return;
    const glm::vec2 halfSize = area.size() * 0.5f;
    const glm::vec2 middle = area.center();
    Shape shape {.center = glm::vec3(place * glm::vec4(middle, 0, 1)),
        .right = glm::vec3(place[0]),
        .up = glm::vec3(place[1]),
        .box = {halfSize, 0, 0},
        .form = {},
        .ends = {},
        .part = {look.picture.topLeft, look.picture.bottomRight},
        .style = {float(look.kind), float(look.gradient == GradientDirection::Right), 0, 0},
        .color = Pack(look.color),
        .secondColor = Pack(look.secondColor.value_or(look.color)),
        .outlineColor = 0,
        .gapColor = 0};
    SetForm(shape.form, shape.ends, look, halfSize);
    const Kind kind = look.kind == ShapeKind::Box ? Kind::Boxes : Kind::Shapes;

    if (look.outline > 0) {
        shape.box.z = look.outline + look.outlineGap;
        shape.style.z = look.outline;
        shape.style.w = look.outlineGap;
        shape.outlineColor = Pack(look.outlineColor);
        shape.gapColor = look.outlineGap > 0 ? Pack(look.gapColor) : shape.outlineColor;
    }
    if (look.shadow) {
        Shape shadow = shape;
        shadow.center += shadow.right * look.shadow->offset.x + shadow.up * look.shadow->offset.y;
        const float softness = std::max(look.shadow->blur, 0.0001f);
        shadow.box = {halfSize, shape.box.z + softness, softness};
        shadow.color = Pack(look.shadow->color);
        AddShape(shadow, kind, nullptr);
    }
    AddShape(shape, kind, look.picture.texture);
}

void Drawing::DrawLine(const LinePiece& piece, const LineLook& look) {
    const float length = glm::distance(piece.start, piece.end);
    const glm::vec3 right = length > 0 ? (piece.end - piece.start) / length : glm::vec3(1, 0, 0);
    const glm::vec3 up =
        glm::normalize(std::abs(right.z) < 0.999f ? glm::vec3(-right.y, right.x, 0) : glm::vec3(0, 1, 0));
    const float radius = std::max(piece.startWidth, piece.endWidth) / 2;
    const auto inPiece = [&](const glm::vec3& cut) {
        return glm::vec2(glm::dot(cut, right), glm::dot(cut, up));
    };
    constexpr float lineKind = 4;
    AddShape({.center = (piece.start + piece.end) * 0.5f,
                 .right = right,
                 .up = up,
                 .box = {std::max(length / 2, 0.00001f), radius, radius + look.casing, 0},
                 .form = {length / 2, piece.startWidth / 2, piece.endWidth / 2, 0},
                 .ends = {inPiece(piece.startCut), inPiece(piece.endCut)},
                 .part = {look.pictureStart, 0, look.pictureEnd, 1},
                 .style = {lineKind, 1, look.casing, 0},
                 .color = Pack(piece.startColor),
                 .secondColor = Pack(piece.endColor),
                 .outlineColor = look.casing > 0 ? Pack(look.casingColor) : 0,
                 .gapColor = look.casing > 0 ? Pack(look.casingColor) : 0},
        Kind::Shapes, look.picture.texture);
}

// ---- Clipping and opacity ----------------------------------------------------------------------------

Drawing::Clip::Clip(Drawing& drawing, const glm::mat4& place, const Rect& area, float cornerRadius)
    : drawing_(drawing), previous_(drawing.clip_) {
    ClipArea clip = drawing.clips_[previous_];
    clip.pixels = clip.pixels.Intersection(drawing.AreaInPixels(place, area));
    const glm::vec2 middle = drawing.ToPixels(place, area.center());
    const glm::vec2 right = drawing.ToPixels(place, area.center() + glm::vec2(1, 0)) - middle;
    const glm::vec2 up = drawing.ToPixels(place, area.center() + glm::vec2(0, 1)) - middle;
    const bool isTurned = std::abs(right.y) > 0.001f * std::abs(right.x);
    if (cornerRadius > 0 || isTurned) {
        clip.hasRoundCorners = true;
        const glm::mat2 turn = glm::inverse(glm::mat2(right, up));
        clip.fromPixels = {glm::vec3(turn[0], 0), glm::vec3(turn[1], 0), glm::vec3(-(turn * middle), 1)};
        clip.halfSize = area.size() * 0.5f;
        clip.cornerRadius = std::min({cornerRadius, clip.halfSize.x, clip.halfSize.y});
        clip.pixel = 1 / std::max(glm::length(right), 0.0001f);
    }
    drawing.clip_ = drawing.clips_.size();
    drawing.clips_.push_back(clip);
}

Drawing::Clip::~Clip() { drawing_.clip_ = previous_; }

Drawing::Opacity::Opacity(Drawing& drawing, float opacity) : drawing_(drawing), previous_(drawing.opacity_) {
    drawing.opacity_ *= opacity;
}

Drawing::Opacity::~Opacity() { drawing_.opacity_ = previous_; }

// ---- To the graphics card ----------------------------------------------------------------------------

namespace {

// Corners of quads as two triangles each. Indices have 16 bits, which limits a call.
constexpr std::size_t maximumQuads = 65536 / 4;

void BindQuadIndices() {
    static const unsigned buffer = [] {
        std::vector<std::uint16_t> indices;
        indices.reserve(maximumQuads * 6);
        for (std::size_t quad = 0; quad < maximumQuads; ++quad)
            for (const int corner : {0, 1, 2, 2, 1, 3})
                indices.push_back(std::uint16_t(quad * 4 + std::size_t(corner)));
        unsigned id = 0;
        glGenBuffers(1, &id);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, id);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
        return id;
    }();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
}

constexpr int packedColor = 0;

// Tells the graphics card which values the records that begin at a place of the buffer hold: so many floats
// each, or a packed colour.
template <std::size_t count>
void UseRecords(
    std::size_t place, std::size_t recordSize, const std::array<int, count>& values, unsigned repeats) {
    std::size_t offset = place;
    for (unsigned i = 0; i < count; ++i) {
        const bool isColor = values[i] == packedColor;
        glEnableVertexAttribArray(i);
        glVertexAttribPointer(i, isColor ? 4 : values[i], isColor ? GL_UNSIGNED_BYTE : GL_FLOAT, isColor,
            int(recordSize), reinterpret_cast<const void*>(offset));
        glVertexAttribDivisor(i, repeats);
        offset += isColor ? 4 : std::size_t(values[i]) * 4;
    }
    for (unsigned i = count; i < 12; ++i)
        glDisableVertexAttribArray(i);
}

template <class Record> std::size_t Send(const std::vector<Record>& records, std::size_t place) {
    const std::size_t size = records.size() * sizeof(Record);
    if (size > 0)
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(place), GLsizeiptr(size), records.data());
    return place + size;
}

} // namespace

void Drawing::Finish() {
    static const unsigned buffer = [] {
        unsigned id = 0;
        glGenBuffers(1, &id);
        return id;
    }();
    static const unsigned records = [] {
        unsigned id = 0;
        glGenVertexArrays(1, &id);
        return id;
    }();

    glBindFramebuffer(GL_FRAMEBUFFER, surface_.framebuffer);
    glViewport(0, 0, surface_.size.x, surface_.size.y);
    if (batches_.empty())
        return;
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    glBindVertexArray(records);
    BindQuadIndices();

    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    trianglesPlace_ = pictures_.size() * sizeof(PictureVertex);
    glyphsPlace_ = trianglesPlace_ + triangles_.size() * sizeof(PictureVertex);
    shapesPlace_ = glyphsPlace_ + glyphs_.size() * sizeof(GlyphVertex);
    const std::size_t size = shapesPlace_ + shapes_.size() * sizeof(Shape);
    glBufferData(
        GL_ARRAY_BUFFER, GLsizeiptr(size), nullptr, GL_STREAM_DRAW); // a new one: the old may be in use
    Send(shapes_, Send(glyphs_, Send(triangles_, Send(pictures_, 0))));

    for (const Batch& batch : batches_)
        DrawBatch(batch);
    callCount_ = int(batches_.size());
    batches_.clear(); // lets go of their textures
    glDisable(GL_SCISSOR_TEST);
}

void Drawing::DrawBatch(const Batch& batch) {
    const GlProgram& program = ProgramFor(batch);
    program.Use();
    program.Set("view", view_);
    if (batch.kind == Kind::Glyphs)
        UseTexture(program, "glyphs", 0, GlyphAtlas::Current().texture());
    else if (batch.texture)
        UseTexture(program, "picture", 0, batch.texture->id());
    UseClip(program, clips_[batch.clip]);

    const auto drawQuads = [&](std::size_t place, std::size_t vertexSize, const auto& values) {
        for (std::size_t first = 0; first < batch.count; first += maximumQuads * 4) {
            const std::size_t count = std::min(batch.count - first, maximumQuads * 4);
            UseRecords(place + (batch.first + first) * vertexSize, vertexSize, values, 0);
            glDrawElements(GL_TRIANGLES, int(count / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
        }
    };
    constexpr std::array pictureValues {3, 2, packedColor};
    switch (batch.kind) {
    case Kind::Pictures:
        drawQuads(0, sizeof(PictureVertex), pictureValues);
        break;
    case Kind::Triangles:
        UseRecords(
            trianglesPlace_ + batch.first * sizeof(PictureVertex), sizeof(PictureVertex), pictureValues, 0);
        glDrawArrays(GL_TRIANGLES, 0, int(batch.count));
        break;
    case Kind::Glyphs:
        program.Set("distanceRange", float(GlyphAtlas::margin * 2));
        drawQuads(glyphsPlace_, sizeof(GlyphVertex), std::array {3, 2, packedColor, 1});
        break;
    case Kind::Boxes:
    case Kind::Shapes:
        program.Set("pictureSize", glm::vec2(surface_.size));
        UseRecords(shapesPlace_ + batch.first * sizeof(Shape), sizeof(Shape),
            std::array {3, 3, 3, 4, 4, 4, 4, 4, packedColor, packedColor, packedColor, packedColor}, 1);
        glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, int(batch.count));
        break;
    }
}

// Programs are made when they are first needed, for all drawings.
const GlProgram& Drawing::ProgramFor(const Batch& batch) const {
    static auto& programs = *new std::array<std::unique_ptr<GlProgram>, 20>();
    const bool isShape = batch.kind == Kind::Boxes || batch.kind == Kind::Shapes;
    const bool isTextured = isShape && batch.texture;
    const bool isRound = clips_[batch.clip].hasRoundCorners;
    std::unique_ptr<GlProgram>& program = programs[std::size_t(batch.kind) * 4 + isTextured * 2 + isRound];
    if (program)
        return *program;

    std::string defines;
    if (batch.kind == Kind::Boxes)
        defines += "#define BOX\n";
    if (isTextured)
        defines += "#define TEXTURED\n";
    if (isRound)
        defines += "#define ROUND_CLIP\n";
    const bool isText = batch.kind == Kind::Glyphs;
    const std::string_view vertex = isShape ? Shaders::shapeVertex
        : isText                            ? Shaders::textVertex
                                            : Shaders::pictureVertex;
    const std::string_view fragment = isShape ? Shaders::shapeFragment
        : isText                              ? Shaders::textFragment
                                              : Shaders::pictureFragment;
    program = std::make_unique<GlProgram>(
        vertex, std::string(Shaders::clipCoverage) + std::string(fragment), defines);
    return *program;
}

void Drawing::UseClip(const GlProgram& program, const ClipArea& clip) {
    const glm::ivec2 min = glm::ivec2(glm::round(clip.pixels.min));
    const glm::ivec2 size = glm::max(glm::ivec2(glm::round(clip.pixels.max)) - min, glm::ivec2(0));
    glScissor(min.x, min.y, size.x, size.y);
    if (clip.hasRoundCorners) {
        program.Set("clipPlace", clip.fromPixels);
        program.Set("clipBox", glm::vec3(clip.halfSize, clip.cornerRadius));
        program.Set("clipPixel", clip.pixel);
    }
}
