#include "engine/render/gl/DrawLists.h"

#include "engine/render/gl/FullPicture.h"
#include "engine/render/gl/OpaqueTextures.h"
#include "engine/render/gl/Shaders.h"
#include "engine/render/text/GlyphAtlas.h"

#include <epoxy/gl.h>
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <span>

namespace {

// ---- Programs ----------------------------------------------------------------------------------------

struct ProgramVariant {
    BatchKind kind;
    bool isTextured;
    bool hasRoundClip;

    auto operator<=>(const ProgramVariant&) const = default;
};

std::string_view DefineOf(BatchKind kind) {
    switch (kind) {
    case BatchKind::Boxes:
        return "#define BOXES\n";
    case BatchKind::Rounds:
        return "#define ROUNDS\n";
    case BatchKind::Arcs:
        return "#define ARCS\n";
    case BatchKind::Stars:
        return "#define STARS\n";
    default:
        return "";
    }
}

std::string DefinesOf(const ProgramVariant& variant) {
    std::string defines = fmt::format("#define BOX_FUNCTION {}\n#define ELLIPSE_FUNCTION {}\n"
                                      "#define LINE_FUNCTION {}\n",
        int(ShapeFunction::Box), int(ShapeFunction::Ellipse), int(ShapeFunction::Line));
    defines += DefineOf(variant.kind);
    if (variant.isTextured)
        defines += "#define TEXTURED\n";
    if (variant.hasRoundClip)
        defines += "#define ROUND_CLIP\n";
    return defines;
}

std::unique_ptr<GlProgram> Compile(const ProgramVariant& variant) {
    const auto compile = [&](std::string_view vertex, std::string_view fragment) {
        const std::string clipped = std::string(Shaders::clipCoverage) + std::string(fragment);
        return std::make_unique<GlProgram>(vertex, clipped, DefinesOf(variant));
    };
    switch (variant.kind) {
    case BatchKind::Pictures:
    case BatchKind::OpaquePictures:
    case BatchKind::Triangles:
        return compile(Shaders::pictureVertex, Shaders::pictureFragment);
    case BatchKind::Glyphs:
        return compile(Shaders::textVertex, Shaders::textFragment);
    default:
        return compile(Shaders::shapeVertex, Shaders::shapeFragment);
    }
}

// Each variant is compiled when it is first needed, for all drawings.
const GlProgram& ProgramFor(const ProgramVariant& variant) {
    static auto& programs = *new std::map<ProgramVariant, std::unique_ptr<GlProgram>>();
    std::unique_ptr<GlProgram>& program = programs[variant];
    if (!program)
        program = Compile(variant);
    return *program;
}

// ---- Buffers -----------------------------------------------------------------------------------------

constexpr std::size_t maximumQuads = 65536 / 4; // of one call, since indices have 16 bits

unsigned MakeQuadIndexBuffer() {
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
}

void BindBuffers() {
    static unsigned vertexArray = 0;
    static unsigned vertexBuffer = 0;
    if (vertexArray == 0) {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &vertexBuffer);
    }
    glBindVertexArray(vertexArray);
    static const unsigned quadIndices = MakeQuadIndexBuffer();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, quadIndices);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
}

// Where each list begins in the vertex buffer, in bytes.
struct BufferOffsets {
    std::size_t pictures = 0;
    std::size_t triangles = 0;
    std::size_t glyphs = 0;
    std::size_t shapes = 0;
};

template <class Record> std::size_t BytesOf(const std::vector<Record>& records) {
    return records.size() * sizeof(Record);
}

template <class Record> void UploadAt(std::size_t offset, const std::vector<Record>& records) {
    if (!records.empty())
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(offset), GLsizeiptr(BytesOf(records)), records.data());
}

BufferOffsets Upload(const DrawLists& lists) {
    BufferOffsets offsets;
    offsets.triangles = BytesOf(lists.pictures);
    offsets.glyphs = offsets.triangles + BytesOf(lists.triangles);
    offsets.shapes = offsets.glyphs + BytesOf(lists.glyphs);
    // Orphans the old storage, from which the graphics card may still be drawing.
    glBufferData(
        GL_ARRAY_BUFFER, GLsizeiptr(offsets.shapes + BytesOf(lists.shapes)), nullptr, GL_STREAM_DRAW);
    UploadAt(offsets.pictures, lists.pictures);
    UploadAt(offsets.triangles, lists.triangles);
    UploadAt(offsets.glyphs, lists.glyphs);
    UploadAt(offsets.shapes, lists.shapes);
    return offsets;
}

// ---- Vertex attributes -------------------------------------------------------------------------------

enum class Attribute { Color, Float, Vec2, Vec3, Vec4 }; // the number is that of its floats

struct VertexFormat {
    std::size_t stride;
    std::span<const Attribute> attributes;
    bool isPerInstance = false;
};

using enum Attribute;
constexpr Attribute pictureAttributes[] {Vec3, Vec2, Color};
constexpr Attribute glyphAttributes[] {Vec3, Vec2, Color, Float};
constexpr Attribute shapeAttributes[] {
    Vec3, Vec3, Vec3, Vec4, Vec4, Vec4, Vec4, Vec4, Vec4, Color, Color, Color, Color};
static_assert(sizeof(ShapeInstance) == (3 * 3 + 6 * 4) * sizeof(float) + 4 * sizeof(PackedColor));

constexpr VertexFormat pictureFormat {sizeof(PictureVertex), pictureAttributes};
constexpr VertexFormat glyphFormat {sizeof(GlyphVertex), glyphAttributes};
constexpr VertexFormat shapeFormat {sizeof(ShapeInstance), shapeAttributes, true};

void UseFormat(const VertexFormat& format, std::size_t listOffset, std::size_t first) {
    std::size_t offset = listOffset + first * format.stride;
    unsigned location = 0;
    for (const Attribute attribute : format.attributes) {
        const bool isColor = attribute == Attribute::Color;
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location, isColor ? 4 : int(attribute), isColor ? GL_UNSIGNED_BYTE : GL_FLOAT,
            isColor, int(format.stride), reinterpret_cast<const void*>(offset));
        glVertexAttribDivisor(location, format.isPerInstance);
        offset += isColor ? sizeof(PackedColor) : std::size_t(attribute) * sizeof(float);
        ++location;
    }
    for (; location < std::size(shapeAttributes); ++location)
        glDisableVertexAttribArray(location);
}

// ---- Draw calls --------------------------------------------------------------------------------------

void UseClip(const GlProgram& program, const ClipArea& clip) {
    const glm::ivec2 min = glm::ivec2(glm::round(clip.pixels.min));
    const glm::ivec2 size = glm::max(glm::ivec2(glm::round(clip.pixels.max)) - min, glm::ivec2(0));
    glScissor(min.x, min.y, size.x, size.y);
    if (clip.hasRoundCorners) {
        program.Set("clipPlace", clip.fromPixels);
        program.Set("clipBox", glm::vec3(clip.halfSize, clip.cornerRadius));
        program.Set("clipPixel", clip.pixel);
    }
}

void DrawQuads(const Batch& batch, const VertexFormat& format, std::size_t listOffset) {
    for (std::size_t first = 0; first < batch.count; first += maximumQuads * 4) {
        const std::size_t count = std::min(batch.count - first, maximumQuads * 4);
        UseFormat(format, listOffset, batch.first + first);
        glDrawElements(GL_TRIANGLES, int(count / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    }
}

void DrawBatch(const Batch& batch, const GlProgram& program, const BufferOffsets& offsets, glm::vec2 pixels) {
    if (batch.texture)
        UseTexture(program, "picture", 0, batch.texture->id());
    batch.kind == BatchKind::OpaquePictures ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
    switch (batch.kind) {
    case BatchKind::Pictures:
    case BatchKind::OpaquePictures:
        DrawQuads(batch, pictureFormat, offsets.pictures);
        break;
    case BatchKind::Triangles:
        UseFormat(pictureFormat, offsets.triangles, batch.first);
        glDrawArrays(GL_TRIANGLES, 0, int(batch.count));
        break;
    case BatchKind::Glyphs:
        UseTexture(program, "glyphs", 0, GlyphAtlas::Current().texture());
        program.Set("distanceRange", float(GlyphAtlas::margin * 2));
        DrawQuads(batch, glyphFormat, offsets.glyphs);
        break;
    case BatchKind::Boxes:
    case BatchKind::Rounds:
    case BatchKind::Arcs:
    case BatchKind::Stars:
        program.Set("pictureSize", pixels);
        UseFormat(shapeFormat, offsets.shapes, batch.first);
        glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, int(batch.count));
        break;
    }
}

} // namespace

void DrawLists::Clear() {
    clips.clear();
    batches.clear();
    pictures.clear();
    triangles.clear();
    glyphs.clear();
    shapes.clear();
}

// ---- Lists -------------------------------------------------------------------------------------------

void DrawLists::AddToBatch(BatchKind kind, const std::shared_ptr<Texture>& texture, std::size_t clip,
    std::size_t first, std::size_t count) {
    const bool isBoxAmongRounds =
        kind == BatchKind::Boxes && !batches.empty() && batches.back().kind == BatchKind::Rounds;
    if (isBoxAmongRounds)
        kind = BatchKind::Rounds;
    if (batches.empty() || batches.back().kind != kind || batches.back().texture != texture
        || batches.back().clip != clip)
        batches.push_back({kind, texture, clip, first, 0});
    batches.back().count += count;
}

bool DrawLists::IsLarge(const glm::mat4& transform, const Rect& area) const {
    constexpr float leastPixels = 64 * 64;
    const float unitArea = glm::length(glm::vec3(transform[0])) * glm::length(glm::vec3(transform[1]));
    return std::abs(area.width() * area.height()) * unitArea * pixelsInUnit >= leastPixels;
}

void DrawLists::AddQuad(const glm::mat4& transform, const Rect& area, const PictureRef& picture,
    const std::array<PackedColor, 4>& colors, std::size_t clip) {
    const bool isOpaque = std::ranges::all_of(colors, [](PackedColor color) { return color >> 24 == 255; })
        && (!picture || IsOpaque(picture.texture->id())) && !clips[clip].hasRoundCorners;
    const BatchKind kind =
        isOpaque && IsLarge(transform, area) ? BatchKind::OpaquePictures : BatchKind::Pictures;
    AddToBatch(kind, picture.texture, clip, pictures.size(), 4);

    const glm::vec3 corner =
        glm::vec3(transform[3]) + glm::vec3(transform[0]) * area.min.x + glm::vec3(transform[1]) * area.min.y;
    const glm::vec3 right = glm::vec3(transform[0]) * area.width();
    const glm::vec3 up = glm::vec3(transform[1]) * area.height();
    const glm::vec2 topLeft = picture.topLeft;
    const glm::vec2 bottomRight = picture.bottomRight;
    const PictureVertex corners[] = {
        {corner, {topLeft.x, bottomRight.y}, colors[0]},
        {corner + right, bottomRight, colors[1]},
        {corner + up, topLeft, colors[2]},
        {corner + right + up, {bottomRight.x, topLeft.y}, colors[3]},
    };
    pictures.insert(pictures.end(), std::begin(corners), std::end(corners));
}

// ---- Submission --------------------------------------------------------------------------------------

void DrawLists::Submit(const Surface& surface, const glm::mat4& view) const {
    glBindFramebuffer(GL_FRAMEBUFFER, surface.framebuffer);
    glViewport(0, 0, surface.size.x, surface.size.y);
    if (batches.empty())
        return;
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); // premultiplied alpha
    glEnable(GL_SCISSOR_TEST);
    BindBuffers();
    const BufferOffsets offsets = Upload(*this);
    for (const Batch& batch : batches) {
        const ClipArea& clip = clips[batch.clip];
        const GlProgram& program = ProgramFor({batch.kind, batch.texture != nullptr, clip.hasRoundCorners});
        program.Use();
        program.Set("view", view);
        UseClip(program, clip);
        DrawBatch(batch, program, offsets, surface.size);
    }
    glDisable(GL_SCISSOR_TEST);
}
