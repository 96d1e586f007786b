/*
 * Turns calls for pictures, shapes, texts, lines and meshes into entries of DrawLists, which
 * Finish hands over in one go. Begin has to come first: it resets blending, opacity and counters
 * and puts down clip 0, which the other methods look up by index. A call typically packs its
 * colour with the current blending and opacity, appends its geometry in world coordinates, and
 * joins a batch under the current clip. Clip and Opacity change that shared state while they live
 * and put the former value back.
 */
#include "engine/render/Drawing.h"

#include "engine/core/Time.h"
#include "engine/render/RenderQuality.h"
#include "engine/render/gl/DrawLists.h"
#include "engine/render/gl/FullPicture.h"
#include "engine/render/text/GlyphAtlas.h"

#include <glm/gtc/constants.hpp>

// Batching: what is to be drawn is first written into plain lists (DrawLists). Neighbours that need the same
// program, texture and clipping share a batch, which is one draw call. Shapes and lines are instanced quads
// on which the shader evaluates a signed distance function. Colours have premultiplied alpha, so normal and
// additive blending need no change of state between them.

Drawing::Drawing() : lists_(std::make_unique<DrawLists>()) {}
// Defined here because the header only declares DrawLists, and unique_ptr needs the complete type
// to delete it.
Drawing::~Drawing() = default;

void Drawing::Begin(const Surface& surface, const glm::mat4& view, const Viewer& viewer) {
    surface_ = surface;
    view_ = view;
    viewer_ = viewer;
    // Changing the sign of y in every column negates the matrix's second row, which turns the
    // picture upside down. ToPixels uses the same view, so clip areas are turned along with what
    // is drawn.
    if (surface.framebuffer != screenFramebuffer) // the first row of a texture is the top one
        for (int column = 0; column < 4; ++column)
            view_[column].y = -view_[column].y;

    // Glyph vertices hold places in the atlas, so room is made before the first of them is
    // written.
    GlyphAtlas::Current().MakeRoomIfFull();
    blending_ = Blending::Normal;
    opacity_ = 1;
    clip_ = 0;
    callCount_ = 0;
    lists_->Clear();
    // The determinant is the area of a unit square in clip space, where the whole view has 2 * 2 =
    // 4. With 4 x 2 units on 200 x 100 pixels: 0.5 * 1 / 4 = 0.125 of 20000 pixels, so 2500 for
    // each unit square. The turned view has a negative determinant, hence abs.
    const float partOfView = std::abs(glm::determinant(glm::mat2(view_))) / 4;
    lists_->pixelsInUnit = partOfView * float(surface.size.x) * float(surface.size.y);
    // Clip 0 is the whole surface. IsClippedAway takes index 0 to mean that nothing is clipped,
    // and the outermost Clip starts from a copy of it.
    lists_->clips.push_back({.pixels = {{0, 0}, surface.size}});
}

// Maps 0 to size onto -1 to 1: at a width of 1600, x = 400 becomes 0.5 - 1 = -0.5. The third
// column is 0, so depth has no effect.
void Drawing::BeginPixels(const Surface& surface) {
    const glm::vec2 size = surface.size;
    Begin(surface,
        {glm::vec4(2 / size.x, 0, 0, 0), glm::vec4(0, 2 / size.y, 0, 0), glm::vec4(0),
            glm::vec4(-1, -1, 0, 1)});
}

void Drawing::Finish() {
    // The batches are counted after Submit and before they are cleared, so callCount() is 0 from
    // Begin until here.
    lists_->Submit(surface_, view_);
    callCount_ = int(lists_->batches.size());
    lists_->batches.clear(); // lets go of their textures
}

// `first` is where the new items will begin in their own list. Callers pass that list's current
// size, so they must call this before they append.
void Drawing::AddToBatch(
    BatchKind kind, const std::shared_ptr<Texture>& texture, std::size_t first, std::size_t count) {
    lists_->AddToBatch(kind, texture, clip_, first, count);
}

// The planes at the four sides of the view are sums and differences of its matrix's rows.
bool Drawing::IsInView(const glm::vec3& center, float radius) const {
    // glm indexes a matrix by columns; transposed, rows[i] is the i-th row. The planes aren't
    // normalized, so the radius is multiplied by the length of their normal instead. In a view 4
    // units wide the left plane is (0.5, 0, 0, 1): a centre at x = -2.5 gives -0.25, and a radius
    // of 0.5 just still counts as in view.
    const glm::mat4 rows = glm::transpose(view_);
    for (const glm::vec4& plane :
        {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1]})
        if (glm::dot(plane, glm::vec4(center, 1)) < -radius * glm::length(glm::vec3(plane)))
            return false;
    // True means "perhaps": a sphere beyond a corner can pass all four planes, and near and far
    // aren't asked.
    return true;
}

// With premultiplied alpha, a colour that covers nothing is simply added.
PackedColor Drawing::Pack(const Color& color) const {
    // The clamp keeps a part within its 8 bits, or it would spill into the next colour; 0.5
    // rounds. Red at half opacity gets 128 for red and for alpha, with additive blending 128 and
    // 0. A result of 0 changes nothing on the screen, which DrawPicture and DrawShape use to skip
    // work.
    const auto pack = [](float part) { return PackedColor(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    const float opacity = color.alpha * opacity_;
    const float coverage = blending_ == Blending::Additive ? 0 : opacity;
    return pack(color.red * opacity) | pack(color.green * opacity) << 8 | pack(color.blue * opacity) << 16
        | pack(coverage) << 24;
}

glm::vec2 Drawing::ToPixels(const glm::mat4& transform, glm::vec2 point) const {
    const glm::vec4 clip = view_ * (transform * glm::vec4(point, 0, 1));
    return (glm::vec2(clip) / clip.w * 0.5f + 0.5f) * glm::vec2(surface_.size);
}

Rect Drawing::AreaInPixels(const glm::mat4& transform, const Rect& area) const {
    const glm::vec2 corners[] = {area.min, {area.max.x, area.min.y}, area.max, {area.min.x, area.max.y}};
    // Starts inside out, so that the first corner replaces both ends. All four corners are needed
    // because a turned area reaches beyond the two it is given by.
    Rect around {
        glm::vec2(std::numeric_limits<float>::max()), glm::vec2(std::numeric_limits<float>::lowest())};
    for (const glm::vec2 corner : corners) {
        const glm::vec2 pixel = ToPixels(transform, corner);
        around = around.Union({pixel, pixel});
    }
    return around;
}

// A long list has most of its items outside of what it shows. Without clipping, it isn't worth the question.
bool Drawing::IsClippedAway(const glm::mat4& transform, const Rect& area) const {
    // Compares upright boxes in pixels, so something turned may be kept although it lies outside,
    // but nothing visible is dropped.
    return clip_ != 0 && AreaInPixels(transform, area).Intersection(lists_->clips[clip_].pixels).IsEmpty();
}

void Drawing::DrawPicture(
    const glm::mat4& transform, const Rect& area, const PictureRef& picture, const Color& tint) {
    const PackedColor color = Pack(tint);
    if (color != 0 && !IsClippedAway(transform, area))
        lists_->AddQuad(transform, area, picture, {color, color, color, color}, clip_);
}

void Drawing::DrawMesh(const glm::mat4& transform, std::span<const Vertex> vertices,
    std::span<const std::uint16_t> indices, const PictureRef& picture, const Color& tint) {
    if (indices.empty())
        return;
    // The indices are resolved while copying, so shared vertices are repeated. In return meshes
    // with different transforms can follow each other in one batch, with no offsets to keep.
    AddToBatch(BatchKind::Triangles, picture.texture, lists_->triangles.size(), indices.size());
    for (const std::uint16_t index : indices) {
        const Vertex& vertex = vertices[index];
        lists_->triangles.push_back({glm::vec3(transform * glm::vec4(vertex.position, 1)),
            glm::mix(picture.topLeft, picture.bottomRight, vertex.texturePoint), Pack(vertex.color * tint)});
    }
}

void Drawing::DrawText(
    const glm::mat4& transform, glm::vec2 lowerLeft, const TextBlock& text, const TextPaint& paint) {
    const float margin = text.style().size + paint.outline; // glyphs may reach beyond their lines
    if (IsClippedAway(transform, Rect::FromSize(lowerLeft, text.size()).Grown(margin)))
        return;
    if (paint.outline > 0) // those of all glyphs lie beneath all glyphs
        DrawGlyphs(transform, lowerLeft, text, paint.outlineColor, paint.outline);
    DrawGlyphs(transform, lowerLeft, text, paint.color, 0);
}

// How high a bouncing glyph is just now, as a share of its size. A wave goes through the text.
static float BounceAt(float position) {
    constexpr float height = 0.12f, jumpsInSecond = 2;
    // Each unit of size along the text lags by 0.2 of a jump, so glyphs 5 sizes apart move alike.
    // The absolute sine repeats with every whole jump, so neither the wrap of fmod nor a negative
    // value makes a glyph leap.
    const float jump = float(std::fmod(Now().gameSeconds() * jumpsInSecond, 1)) - position * 0.2f;
    return height * std::abs(std::sin(jump * glm::pi<float>()));
}

void Drawing::DrawGlyphs(const glm::mat4& transform, glm::vec2 lowerLeft, const TextBlock& text,
    const Color& color, float outline) {
    const PackedColor packedColor = Pack(color);
    const float size = text.style().size;
    for (const TextBlock::Glyph& glyph : text.glyphs()) {
        // A glyph the atlas can't provide is left out. The others keep their places, since their
        // pens come from the text block.
        if (!GlyphAtlas::Current().Ensure(*glyph.image))
            continue;
        // There is room for an outline around every glyph; what isn't needed is left out.
        const float texelsPerUnit = glyph.image->font.texelsPerSize() / size;
        // An outline may use the atlas margin except for its last texel; a wider one is cut down
        // to that. Without an outline, growth is 0 and all but one texel of the margin is trimmed
        // away.
        const float growth = std::min(outline * texelsPerUnit, GlyphAtlas::margin - 1.0f);
        const float unneeded = std::max(GlyphAtlas::margin - growth - 1, 0.0f);
        const glm::vec2 pen =
            lowerLeft + glyph.pen + glm::vec2(0, glyph.bounces ? BounceAt(glyph.pen.x / size) * size : 0);
        // The quad shrinks by the same number of texels as its texture corners below, only
        // measured in units, so trimming doesn't stretch the glyph.
        const Rect area =
            Rect {pen + glyph.image->bounds.min * size, pen + glyph.image->bounds.max * size}.Grown(
                -unneeded / texelsPerUnit);
        const glm::vec2 topLeft = glm::vec2(glyph.image->topLeft) + unneeded;
        const glm::vec2 bottomRight = glm::vec2(glyph.image->topLeft + glyph.image->size) - unneeded;
        // A glyph with its own colour takes only the opacity from the text's paint. In the outline
        // pass it gets the outline colour like the others.
        const bool hasOwnColor = glyph.color && outline == 0;
        const PackedColor shown =
            hasOwnColor ? Pack(glyph.color->WithAlpha(glyph.color->alpha * color.alpha)) : packedColor;

        // The same as multiplying by (x, y, 0, 1), without the column for z.
        const auto onPlane = [&](float x, float y) {
            return glm::vec3(transform[3] + transform[0] * x + transform[1] * y);
        };
        // Lower left, lower right, upper left, upper right. Texture rows count downwards, so the
        // lower corners take bottomRight.y.
        const GlyphVertex corners[] = {
            {onPlane(area.min.x, area.min.y), {topLeft.x, bottomRight.y}, shown, growth},
            {onPlane(area.max.x, area.min.y), bottomRight, shown, growth},
            {onPlane(area.min.x, area.max.y), topLeft, shown, growth},
            {onPlane(area.max.x, area.max.y), {bottomRight.x, topLeft.y}, shown, growth},
        };
        AddToBatch(BatchKind::Glyphs, nullptr, lists_->glyphs.size(), 4);
        lists_->glyphs.insert(lists_->glyphs.end(), std::begin(corners), std::end(corners));
    }
}

// ---- Shapes ------------------------------------------------------------------------------------------

void Drawing::AddShape(const ShapeInstance& shape, BatchKind kind, const std::shared_ptr<Texture>& texture) {
    AddToBatch(kind, texture, lists_->shapes.size(), 1);
    lists_->shapes.push_back(shape);
}

// Ellipses share their kind with the lines of DrawLine, so both can go into one batch; `function`
// in each instance tells them apart.
static BatchKind KindOf(ShapeKind kind) {
    switch (kind) {
    case ShapeKind::Box:
        return BatchKind::Boxes;
    case ShapeKind::Ellipse:
        return BatchKind::Rounds;
    case ShapeKind::Arc:
        return BatchKind::Arcs;
    case ShapeKind::Star:
        return BatchKind::Stars;
    }
    return BatchKind::Rounds;
}

// 0 points up and angles grow clockwise: a quarter turn gives (1, 0).
static glm::vec2 DirectionFromTop(float radians) { return {std::sin(radians), std::cos(radians)}; }

static void SetForm(ShapeInstance& shape, const ShapeLook& look) {
    const float radius = std::min(shape.halfSize.x, shape.halfSize.y);
    switch (look.kind) {
    case ShapeKind::Box:
        shape.function = float(ShapeFunction::Box);
        // A corner can't be rounder than half the shorter side: a box of 4 x 1 with a radius of 2
        // gets 0.5.
        shape.form.box = {.cornerRadius = std::min(look.cornerRadius, radius)};
        break;
    case ShapeKind::Ellipse:
        shape.function = float(ShapeFunction::Ellipse);
        break;
    case ShapeKind::Arc:
        shape.function = float(ShapeFunction::Arc);
        // An arc is kept as its middle and the half angle to its ends. Start 0 and length 0.25 put
        // the middle at 45 degrees, with the ends 45 degrees to either side. Lengths above 1 count
        // as a full ring, since a half angle beyond 180 degrees would come back on the other side.
        shape.form.arc = {
            .middleDirection = DirectionFromTop(glm::two_pi<float>() * (look.start + look.length / 2)),
            .endDirection = DirectionFromTop(glm::pi<float>() * std::min(look.length, 1.0f)),
            .halfThickness = look.thickness / 2};
        break;
    case ShapeKind::Star: {
        const float halfAngle = glm::pi<float>() / float(look.points);
        // Without an inner radius the notches lie on the straight line between two points, which
        // makes a regular polygon: for 6 points cos(30°) = 0.866 of the radius.
        const float inner = look.inner > 0 ? look.inner : std::cos(halfAngle);
        shape.function = float(ShapeFunction::Star);
        shape.form.star = {.halfPointAngle = halfAngle,
            .notchRadius = inner * radius - look.cornerRadius,
            .pointRadius = radius - look.cornerRadius,
            .cornerRadius = look.cornerRadius};
        break;
    }
    }
}

// ---- Large shapes ------------------------------------------------------------------------------------
// Distances to the edge matter near the edge. What a large shape has inside of that is cut out, and drawn as
// a plain quad, or not at all: most of the pixels then cost next to nothing, also without a graphics card.

// Where a shape has nothing but its filling; counted from the middle.
static Rect EvenPart(const ShapeInstance& shape, const ShapeLook& look) {
    static const float halfSquareInCircle = std::sqrt(0.5f);
    // Stars keep this 0. Their even part is then empty, and DrawShape draws them whole.
    glm::vec2 half(0);
    if (look.kind == ShapeKind::Box)
        half = shape.halfSize - shape.form.box.cornerRadius * (1 - halfSquareInCircle);
    // The largest such rectangle touches the ellipse on its diagonals. For a box the same holds at
    // each round corner, which costs 0.293 of the corner radius on every side.
    if (look.kind == ShapeKind::Ellipse)
        half = shape.halfSize * halfSquareInCircle;
    if (look.kind == ShapeKind::Arc) // within the ring
        half = glm::vec2(std::min(shape.halfSize.x, shape.halfSize.y) - look.thickness - shape.margin)
            * halfSquareInCircle;
    return {-half, half};
}

// The whole pixels in a part of something flat. None if it doesn't stand upright on the screen, where seams
// could be seen.
static Rect WholePixelsIn(const Rect& area, const std::function<glm::vec2(glm::vec2)>& toPixels) {
    const glm::vec2 from = toPixels(area.min), to = toPixels(area.max);
    const auto isAt = [&](glm::vec2 point, glm::vec2 pixel) {
        return glm::distance(toPixels(point), pixel) < 0.01f;
    };
    // Two corners give the box, the other two must land where an upright one has them. A turned
    // shape, or one slanted by perspective, fails; a mirrored one passes.
    const bool isUpright =
        isAt({area.max.x, area.min.y}, {to.x, from.y}) && isAt({area.min.x, area.max.y}, {from.x, to.y});
    // Rounds inwards, so 10.3 to 90.8 becomes 11 to 90. Cuts on pixel borders keep the parts from
    // sharing a pixel, which would show in pale colours.
    const glm::vec2 first = glm::ceil(glm::min(from, to)), end = glm::floor(glm::max(from, to));
    if (!isUpright || first.x >= end.x || first.y >= end.y)
        return {};
    const auto pointAt = [&](glm::vec2 pixel) {
        return area.min + (pixel - from) / (to - from) * area.size();
    };
    const glm::vec2 one = pointAt(first), other = pointAt(end);
    // Where the view is mirrored or turned upside down, the first pixel belongs to the larger
    // coordinate, so the ends are sorted again.
    return {glm::min(one, other), glm::max(one, other)};
}

static std::array<ShapeInstance, 4> PiecesAround(const Rect& hole, const ShapeInstance& shape) {
    constexpr float far = ShapeInstance::everything;
    // Left and right take the full height, below and above only the width of the hole, so no two
    // pieces overlap. Each remains the whole shape with its own distances and merely shows a part
    // of it.
    const Rect areas[] = {{{-far, -far}, {hole.min.x, far}}, {{hole.max.x, -far}, {far, far}},
        {{hole.min.x, -far}, {hole.max.x, hole.min.y}}, {{hole.min.x, hole.max.y}, {hole.max.x, far}}};
    std::array<ShapeInstance, 4> pieces;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        pieces[i] = shape;
        pieces[i].partMin = areas[i].min;
        pieces[i].partMax = areas[i].max;
    }
    return pieces;
}

static PackedColor Mix(PackedColor from, PackedColor to, float way) {
    PackedColor mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const auto start = float(from >> shift & 255), end = float(to >> shift & 255);
        mixed |= PackedColor(start + (end - start) * way + 0.5f) << shift;
    }
    return mixed;
}

// The colours of a part's corners, in the order of DrawLists::AddQuad. `start` and `end` are shares of the
// shape's size.
static std::array<PackedColor, 4> CornerColors(const ShapeInstance& shape, glm::vec2 start, glm::vec2 end) {
    // Gradients run from `color` at the left or the bottom. From black to red, a part from 0.25 to
    // 0.75 gets red values of 64 and 191, so it continues what the pieces around it show.
    const int axis = shape.isGradientSideways != 0 ? 0 : 1;
    const PackedColor first = Mix(shape.color, shape.secondColor, start[axis]);
    const PackedColor last = Mix(shape.color, shape.secondColor, end[axis]);
    return axis == 0 ? std::array {first, last, first, last} : std::array {first, first, last, last};
}

static PictureRef PartOf(PictureRef picture, glm::vec2 start, glm::vec2 end) {
    const glm::vec2 topLeft = picture.topLeft, size = picture.bottomRight - picture.topLeft;
    // Shares count from the bottom, texture points from the top: a part from 0.25 to 1 in height
    // lies between 0 and 0.75 of the picture.
    picture.topLeft = topLeft + size * glm::vec2(start.x, 1 - end.y);
    picture.bottomRight = topLeft + size * glm::vec2(end.x, 1 - start.y);
    return picture;
}

static std::optional<Shadow> ShadowOf(const ShapeLook& look) {
    if (!look.shadow)
        return std::nullopt;
    const ShadowQuality quality = RenderQuality::Current().shadows;
    if (quality == ShadowQuality::Disable)
        return std::nullopt;
    Shadow shadow = *look.shadow;
    if (quality == ShadowQuality::HardOnly)
        shadow.blur = 0;
    return shadow;
}

void Drawing::DrawShape(const glm::mat4& transform, const Rect& area, const ShapeLook& look) {
    if (area.IsEmpty() || (look.kind == ShapeKind::Arc && look.length <= 0))
        return;
    const std::optional<Shadow> shadowLook = ShadowOf(look);
    // Blur plus the offset's length is at least as far as the shadow reaches in any direction,
    // which is enough for the question about clipping.
    const float shadowMargin = shadowLook ? shadowLook->blur + glm::length(shadowLook->offset) : 0;
    const float margin = look.outline + look.outlineGap + shadowMargin;
    if (IsClippedAway(transform, area.Grown(margin)))
        return;
    ShapeInstance shape {.center = glm::vec3(transform * glm::vec4(area.center(), 0, 1)),
        .right = glm::vec3(transform[0]),
        .up = glm::vec3(transform[1]),
        .halfSize = area.size() * 0.5f,
        .pictureTopLeft = look.picture.topLeft,
        .pictureBottomRight = look.picture.bottomRight,
        .isGradientSideways = float(look.gradient == GradientDirection::Right),
        .color = Pack(look.color),
        .secondColor = Pack(look.secondColor.value_or(look.color))};
    // Must follow halfSize, from which it takes the radii.
    SetForm(shape, look);
    const BatchKind kind = KindOf(look.kind);
    if (look.outline > 0) {
        shape.margin = look.outline + look.outlineGap;
        shape.outlineWidth = look.outline;
        shape.outlineGap = look.outlineGap;
        shape.outlineColor = Pack(look.outlineColor);
        shape.gapColor = look.outlineGap > 0 ? Pack(look.gapColor) : shape.outlineColor;
    }
    if (shadowLook) {
        // Copied after the outline is set, so the shadow belongs to the shape including its
        // outline. It is added first to lie beneath, and its offset follows the shape's own axes,
        // so it turns with it.
        ShapeInstance shadow = shape;
        shadow.center += shadow.right * shadowLook->offset.x + shadow.up * shadowLook->offset.y;
        shadow.softness = std::max(shadowLook->blur, 0.0001f);
        shadow.margin += shadow.softness;
        shadow.color = Pack(shadowLook->color);
        AddShape(shadow, kind, nullptr);
    }

    // Asked only now, because a shape without filling or outline may still cast a shadow.
    const bool isFilled = shape.color != 0 || shape.secondColor != 0;
    if (!isFilled && look.outline <= 0)
        return;
    const glm::vec2 middle = area.center();
    const Rect even = EvenPart(shape, look);
    const Rect evenPart {middle + even.min, middle + even.max};
    const Rect inside = !even.IsEmpty() && lists_->IsLarge(transform, evenPart)
        ? WholePixelsIn(evenPart, [&](glm::vec2 point) { return ToPixels(transform, point); })
        : Rect();
    // Small shapes, stars and whatever isn't upright go in as one piece.
    if (inside.IsEmpty())
        return AddShape(shape, kind, look.picture.texture);
    for (const ShapeInstance& piece : PiecesAround({inside.min - middle, inside.max - middle}, shape))
        AddShape(piece, kind, look.picture.texture);
    // The middle of a ring or of a bare outline stays open, so what lies behind it shows through.
    if (!isFilled || look.kind == ShapeKind::Arc)
        return;
    const glm::vec2 start = (inside.min - area.min) / area.size(),
                    end = (inside.max - area.min) / area.size();
    lists_->AddQuad(
        transform, inside, PartOf(look.picture, start, end), CornerColors(shape, start, end), clip_);
}

static glm::vec3 NormalizedOr(const glm::vec3& vector, const glm::vec3& fallback) {
    // Normalizing a vector of length 0 would give NaN.
    constexpr float shortest = 1e-6f;
    return glm::length(vector) > shortest ? glm::normalize(vector) : fallback;
}

void Drawing::DrawLine(const LinePiece& piece, const LineLook& look) {
    const glm::vec3 center = (piece.start + piece.end) * 0.5f;
    const glm::vec3 away =
        look.away.value_or(viewer_.hasPerspective ? center - viewer_.position : viewer_.forward);
    // A piece without length becomes a dot along the viewer's axes. One that points straight at
    // the viewer has no cross product with `away`, so `up` falls back in the same way.
    const glm::vec3 right = NormalizedOr(piece.end - piece.start, viewer_.right);
    const glm::vec3 up = NormalizedOr(glm::cross(away, right), viewer_.up);
    const float halfLength = glm::distance(piece.start, piece.end) / 2;
    const float radius = std::max(piece.startWidth, piece.endWidth) / 2;
    const auto inPiece = [&](const glm::vec3& cut) {
        return glm::vec2(glm::dot(cut, right), glm::dot(cut, up));
    };
    const PackedColor casingColor = look.casing > 0 ? Pack(look.casingColor) : 0;
    const ShapeForm::Line line {.halfLength = halfLength,
        .startRadius = piece.startWidth / 2,
        .endRadius = piece.endWidth / 2,
        .startCut = inPiece(piece.startCut),
        .endCut = inPiece(piece.endCut)};
    // The margin of radius plus casing leaves room for the round ends beyond the piece's length.
    // The gradient runs sideways, which here is from start to end.
    const ShapeInstance shape {.center = center,
        .right = right,
        .up = up,
        .halfSize = {std::max(halfLength, 0.00001f), radius},
        .margin = radius + look.casing,
        .form = {.line = line},
        .pictureTopLeft = {look.pictureStart, 0},
        .pictureBottomRight = {look.pictureEnd, 1},
        .function = float(ShapeFunction::Line),
        .isGradientSideways = 1,
        .outlineWidth = look.casing,
        .color = Pack(piece.startColor),
        .secondColor = Pack(piece.endColor),
        .outlineColor = casingColor,
        .gapColor = casingColor};
    AddShape(shape, BatchKind::Rounds, look.picture.texture);
}

// ---- Clipping and opacity ----------------------------------------------------------------------------

Drawing::Clip::Clip(Drawing& drawing, const glm::mat4& transform, const Rect& area, float cornerRadius)
    : drawing_(drawing), previous_(drawing.clip_) {
    // Begins as a copy of the clip around it, so an upright area without round corners keeps the
    // outer ones, while its own would replace them.
    ClipArea clip = drawing.lists_->clips[previous_];
    clip.pixels = clip.pixels.Intersection(drawing.AreaInPixels(transform, area));
    const glm::vec2 middle = drawing.ToPixels(transform, area.center());
    const glm::vec2 right = drawing.ToPixels(transform, area.center() + glm::vec2(1, 0)) - middle;
    const glm::vec2 up = drawing.ToPixels(transform, area.center() + glm::vec2(0, 1)) - middle;
    const bool isTurned = std::abs(right.y) > 0.001f * std::abs(right.x);
    // `pixels` is only the upright box around a turned area, so such an area is cut by its exact
    // form as well, even with a corner radius of 0.
    if (cornerRadius > 0 || isTurned) {
        clip.hasRoundCorners = true;
        // Leads from pixels back to units counted from the area's middle: at 50 pixels per unit
        // and a middle at 100, pixel 125 becomes 0.5.
        const glm::mat2 turn = glm::inverse(glm::mat2(right, up));
        clip.fromPixels = {glm::vec3(turn[0], 0), glm::vec3(turn[1], 0), glm::vec3(-(turn * middle), 1)};
        clip.halfSize = area.size() * 0.5f;
        clip.cornerRadius = std::min({cornerRadius, clip.halfSize.x, clip.halfSize.y});
        clip.pixel = 1 / std::max(glm::length(right), 0.0001f);
    }
    // The size before push_back is the index of the new clip.
    drawing.clip_ = drawing.lists_->clips.size();
    drawing.lists_->clips.push_back(clip);
}

// Only the index goes back. The clip stays in the list, because batches refer to it until Finish.
Drawing::Clip::~Clip() { drawing_.clip_ = previous_; }

Drawing::Opacity::Opacity(Drawing& drawing, float opacity) : drawing_(drawing), previous_(drawing.opacity_) {
    drawing.opacity_ *= opacity;
}

// Puts the saved value back instead of dividing, which couldn't undo an opacity of 0.
Drawing::Opacity::~Opacity() { drawing_.opacity_ = previous_; }
