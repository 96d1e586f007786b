#include "engine/render/text/FontFile.h"

#include "engine/core/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ft.h>

#include <filesystem>
#include <stdexcept>

static constexpr int loadFlags = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP;
static constexpr float fixedPoint = 64; // FreeType's and HarfBuzz's lengths have 6 bits after the point

FontFile& FontFile::For(FontFace face, FontWeight weight) {
    // Large numbers are written in the Latin face, so it is drawn finer.
    static FontFile& black = *new FontFile("mplus/Mplus1-Black.otf", 0, 96);
    static FontFile& bold = *new FontFile("mplus/Mplus1-Bold.otf", 0, 96);
    static FontFile& chinese = *new FontFile("noto/NotoSansCJK-Bold.ttc", 2, 64);
    return face == FontFace::Chinese ? chinese : weight == FontWeight::Black ? black : bold;
}

static std::string AnyInstalledFont() {
    std::error_code ignored;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts", ignored))
        if (entry.path().extension() == ".ttf" || entry.path().extension() == ".otf")
            return entry.path();
    return {};
}

FontFile::FontFile(const char* fileName, int faceIndex, float texelsPerSize) : texelsPerSize_(texelsPerSize) {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    const std::string path = std::string("/usr/share/fonts/opentype/") + fileName;
    if (FT_New_Face(library, path.c_str(), faceIndex, &face_) != 0) {
        Log(LogLevel::Error, "Missing font: " + path);
        if (FT_New_Face(library, AnyInstalledFont().c_str(), 0, &face_) != 0)
            throw std::runtime_error("No font is installed");
    }
    FT_Set_Pixel_Sizes(face_, 0, unsigned(texelsPerSize));
    shaping_ = hb_ft_font_create_referenced(face_);
    hb_ft_font_set_load_flags(shaping_, loadFlags);
}

bool FontFile::HasGlyph(char32_t character) const { return FT_Get_Char_Index(face_, character) != 0; }

std::vector<FontFile::Glyph> FontFile::Shape(std::string_view text) {
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, text.data(), int(text.size()), 0, int(text.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(shaping_, buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float scale = 1 / (fixedPoint * texelsPerSize_);
    std::vector<Glyph> glyphs;
    glyphs.reserve(count);
    for (unsigned i = 0; i < count; ++i)
        glyphs.push_back({infos[i].codepoint, infos[i].cluster, float(positions[i].x_advance) * scale,
            glm::vec2(positions[i].x_offset, positions[i].y_offset) * scale});
    hb_buffer_destroy(buffer);
    return glyphs;
}

// ---- Distances ---------------------------------------------------------------------------------------
// Makes the signed distance field of a glyph, in 0.06 ms. FreeType can do it as well, but takes 11 ms, which
// would be seen as a jerk when new text appears.
// The outline is cut into short straight edges. Each edge tells the texels around it how near it is; crossing
// an edge from left to right says whether one is inside.

namespace {

struct Edge {
    glm::vec2 start;
    glm::vec2 end;
};

struct Outline {
    std::vector<Edge> edges;
    glm::vec2 pen {0};

    void LineTo(glm::vec2 point) {
        if (point != pen)
            edges.push_back({pen, point});
        pen = point;
    }

    template <class Curve> void CurveTo(const Curve& pointAt, float length) {
        const int steps = std::clamp(int(length / 3), 2, 12);
        const glm::vec2 start = pen;
        for (int i = 1; i <= steps; ++i)
            LineTo(pointAt(start, float(i) / float(steps)));
    }
};

glm::vec2 ToTexels(const FT_Vector* point) { return glm::vec2(point->x, point->y) / fixedPoint; }

Outline OutlineOf(FT_Outline& source) {
    FT_Outline_Funcs functions {};
    functions.move_to = [](const FT_Vector* to, void* outline) {
        static_cast<Outline*>(outline)->pen = ToTexels(to);
        return 0;
    };
    functions.line_to = [](const FT_Vector* to, void* outline) {
        static_cast<Outline*>(outline)->LineTo(ToTexels(to));
        return 0;
    };
    functions.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* outline) {
        const glm::vec2 b = ToTexels(control), c = ToTexels(to);
        auto& target = *static_cast<Outline*>(outline);
        target.CurveTo(
            [=](glm::vec2 a, float t) { return glm::mix(glm::mix(a, b, t), glm::mix(b, c, t), t); },
            glm::distance(target.pen, b) + glm::distance(b, c));
        return 0;
    };
    functions.cubic_to = [](const FT_Vector* first, const FT_Vector* second, const FT_Vector* to,
                             void* outline) {
        const glm::vec2 b = ToTexels(first), c = ToTexels(second), d = ToTexels(to);
        auto& target = *static_cast<Outline*>(outline);
        target.CurveTo(
            [=](glm::vec2 a, float t) {
                const glm::vec2 ab = glm::mix(a, b, t), bc = glm::mix(b, c, t), cd = glm::mix(c, d, t);
                return glm::mix(glm::mix(ab, bc, t), glm::mix(bc, cd, t), t);
            },
            glm::distance(target.pen, b) + glm::distance(b, c) + glm::distance(c, d));
        return 0;
    };
    Outline outline;
    FT_Outline_Decompose(&source, &functions, &outline);
    return outline;
}

// A grid of texels, whose lowest row is the first while it is worked out.
struct Field {
    glm::vec2 origin; // of the outline's coordinates at the grid's lower left corner
    int width;
    int height;
    std::vector<float> squaredDistances;
    std::vector<int> turns; // of the outline to the left of the texel

    void BringNear(const Edge& edge, float reach) {
        const glm::vec2 start = edge.start - origin - 0.5f; // the texels' middles are whole numbers
        const glm::vec2 way = edge.end - edge.start;
        const float scale = 1 / glm::dot(way, way);
        const glm::vec2 min = glm::min(start, start + way) - reach,
                        max = glm::max(start, start + way) + reach;
        const int firstX = std::max(int(min.x), 0), endX = std::min(int(max.x) + 1, width);
        const int firstY = std::max(int(min.y), 0), endY = std::min(int(max.y) + 1, height);
        for (int y = firstY; y < endY; ++y) {
            float* row = squaredDistances.data() + std::size_t(y) * std::size_t(width);
            const float fromStartY = float(y) - start.y;
            for (int x = firstX; x < endX; ++x) {
                const float fromStartX = float(x) - start.x;
                const float along = (fromStartX * way.x + fromStartY * way.y) * scale;
                const float share = std::min(std::max(along, 0.0f), 1.0f);
                const float awayX = fromStartX - way.x * share, awayY = fromStartY - way.y * share;
                row[x] = std::min(row[x], awayX * awayX + awayY * awayY);
            }
        }
    }

    void CountTurns(const Edge& edge) {
        const bool isUpward = edge.end.y > edge.start.y;
        const Edge upward = isUpward ? edge : Edge {edge.end, edge.start};
        const glm::vec2 start = upward.start - origin - 0.5f, end = upward.end - origin - 0.5f;
        for (int y = std::max(int(std::ceil(start.y)), 0); float(y) < end.y && y < height; ++y) {
            const float x = start.x + (end.x - start.x) * (float(y) - start.y) / (end.y - start.y);
            const int firstRight = std::clamp(int(std::ceil(x)), 0, width);
            if (firstRight < width)
                turns[std::size_t(y) * std::size_t(width) + std::size_t(firstRight)] += isUpward ? 1 : -1;
        }
    }
};

} // namespace

GlyphDistances FontFile::Draw(unsigned index, int margin) const {
    if (FT_Load_Glyph(face_, index, loadFlags) != 0 || face_->glyph->outline.n_points == 0)
        return {};
    const Outline outline = OutlineOf(face_->glyph->outline);
    Rect bounds {outline.pen, outline.pen};
    for (const Edge& edge : outline.edges)
        bounds = bounds.Union({edge.start, edge.start});

    const glm::vec2 origin = glm::floor(bounds.min) - float(margin);
    const glm::ivec2 size = glm::ivec2(glm::ceil(bounds.max) - origin) + margin;
    const std::size_t count = std::size_t(size.x) * std::size_t(size.y);
    const float reach = float(margin);
    Field field {origin, size.x, size.y, std::vector<float>(count, reach * reach), std::vector<int>(count)};
    for (const Edge& edge : outline.edges) {
        field.BringNear(edge, reach);
        field.CountTurns(edge);
    }

    GlyphDistances glyph {size.x, size.y, std::vector<std::uint8_t>(count),
        {origin / texelsPerSize_, (origin + glm::vec2(size)) / texelsPerSize_}};
    for (int y = 0; y < size.y; ++y) {
        std::uint8_t* row = glyph.bytes.data() + std::size_t(size.y - 1 - y) * std::size_t(size.x);
        int turns = 0;
        for (int x = 0; x < size.x; ++x) {
            const std::size_t texel = std::size_t(y) * std::size_t(size.x) + std::size_t(x);
            turns += field.turns[texel];
            const float distance = std::sqrt(field.squaredDistances[texel]) / reach;
            row[x] = std::uint8_t(127.5f + (turns != 0 ? distance : -distance) * 127.5f);
        }
    }
    return glyph;
}
