#include "engine/render/gl/Shaders.h"

namespace Shaders {

// ---- Pictures and meshes -----------------------------------------------------------------------------

const std::string_view pictureVertex = R"(
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePoint;
layout(location = 2) in vec4 color;
out vec2 point;
out vec4 tint;

void main() {
    gl_Position = view * vec4(position, 1.0);
    point = texturePoint;
    tint = color;
}
)";

// Stands before the fragment shaders that follow. Cuts away what lies outside of a box with round corners,
// if there is one.
const std::string_view clipCoverage = R"(
#ifdef ROUND_CLIP
uniform mat3 clipPlace; // from the pixels of the picture to the box
uniform vec3 clipBox;   // half its size, and its corners' radius
uniform float clipPixel;

float ClipCoverage() {
    vec2 point = (clipPlace * vec3(gl_FragCoord.xy, 1.0)).xy;
    vec2 corner = abs(point) - clipBox.xy + clipBox.z;
    float distance = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - clipBox.z;
    return clamp(0.5 - distance / clipPixel, 0.0, 1.0);
}
#else
float ClipCoverage() { return 1.0; }
#endif
)";

const std::string_view pictureFragment = R"(
#ifdef TEXTURED
uniform sampler2D picture;
#endif
in vec2 point;
in vec4 tint;
out vec4 result;

void main() {
    result = tint * ClipCoverage();
#ifdef TEXTURED
    result *= texture(picture, point);
#endif
}
)";

// ---- Text --------------------------------------------------------------------------------------------
// The texture holds distances to the edge of the glyphs: 0.5 is the edge, more is inside. That keeps
// glyphs sharp at every size, and gives them outlines of any width.

const std::string_view textVertex = R"(
uniform mat4 view;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 color;
layout(location = 3) in float growth; // how far beyond the edge the glyph goes on, in texels
out vec2 point;
out vec4 tint;
out float edge;

void main() {
    gl_Position = view * vec4(position, 1.0);
    point = texel;
    tint = color;
    edge = growth;
}
)";

const std::string_view textFragment = R"(
uniform sampler2D glyphs;
uniform float distanceRange; // texels between 0 and 1
in vec2 point;
in vec4 tint;
in float edge;
out vec4 result;

void main() {
    float distance = (texture(glyphs, point / vec2(textureSize(glyphs, 0))).r - 0.5) * distanceRange + edge;
    float texelsInPixel = max(length(vec2(dFdx(point.x), dFdy(point.x))), 0.0001);
    result = tint * clamp(distance / texelsInPixel + 0.5, 0.0, 1.0) * ClipCoverage();
}
)";

// ---- Shapes ------------------------------------------------------------------------------------------
// Signed distance functions: every pixel works out how far it is from the shape's edge, which gives smooth
// edges, outlines and shadows at every size. The attributes are a ShapeInstance.

const std::string_view shapeVertex = R"(
uniform mat4 view;
uniform vec2 pictureSize;
layout(location = 0) in vec3 center;
layout(location = 1) in vec3 right; // one unit of the shape
layout(location = 2) in vec3 up;
layout(location = 3) in vec4 box; // half its size; how far it goes on beyond that; softness
layout(location = 4) in vec4 form;
layout(location = 5) in vec4 ends;
layout(location = 6) in vec4 part;  // of the picture
layout(location = 7) in vec4 style; // function, direction of the gradient, width of the outline, gap before it
layout(location = 8) in vec4 drawnPart;
layout(location = 9) in vec4 color;
layout(location = 10) in vec4 secondColor;
layout(location = 11) in vec4 outlineColor;
layout(location = 12) in vec4 gapColor;

out vec2 point;
flat out float pixel; // its size, in units of the shape
flat out vec4 shapeBox;
flat out vec4 shapeForm;
flat out vec4 shapeEnds;
flat out vec4 shapePart;
flat out vec4 shapeStyle;
flat out vec4 shapeColor;
flat out vec4 shapeSecondColor;
flat out vec4 shapeOutlineColor;
flat out vec4 shapeGapColor;

vec2 PixelOf(vec3 position) {
    vec4 clip = view * vec4(position, 1.0);
    return clip.xy / clip.w * 0.5 * pictureSize;
}

void main() {
    vec2 middle = PixelOf(center);
    float pixelsInUnit = sqrt(distance(PixelOf(center + right), middle) * distance(PixelOf(center + up), middle));
    pixel = 1.0 / max(pixelsInUnit, 0.000001);

    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec2 reach = box.xy + box.z + pixel;
#ifdef ROUNDS
    if (int(style.x) == LINE_FUNCTION)
        reach.y = box.z + pixel; // its own half width is part of the margin
#endif
    point = clamp(corner * reach, drawnPart.xy, drawnPart.zw);
    gl_Position = view * vec4(center + right * point.x + up * point.y, 1.0);

    shapeBox = box;
    shapeForm = form;
    shapeEnds = ends;
    shapePart = part;
    shapeStyle = style;
    shapeColor = color;
    shapeSecondColor = secondColor;
    shapeOutlineColor = outlineColor;
    shapeGapColor = gapColor;
}
)";

const std::string_view shapeFragment = R"(
#ifdef TEXTURED
uniform sampler2D picture;
#endif

in vec2 point;
flat in float pixel;
flat in vec4 shapeBox;
flat in vec4 shapeForm;
flat in vec4 shapeEnds;
flat in vec4 shapePart;
flat in vec4 shapeStyle;
flat in vec4 shapeColor;
flat in vec4 shapeSecondColor;
flat in vec4 shapeOutlineColor;
flat in vec4 shapeGapColor;
out vec4 result;

// `form` holds the radius of the corners.
float BoxDistance() {
    vec2 corner = abs(point) - shapeBox.xy + shapeForm.x;
    return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - shapeForm.x;
}

#ifdef ROUNDS
float EllipseDistance() {
    float along = length(point / shapeBox.xy);
    float steepness = length(point / (shapeBox.xy * shapeBox.xy));
    return steepness > 0.0 ? along * (along - 1.0) / steepness : -min(shapeBox.x, shapeBox.y);
}

// `form` holds half the length and the radius at both ends. Where another piece of the line follows, `ends`
// says which half of the corner belongs to this one.
float LineDistance() {
    vec2 start = vec2(-shapeForm.x, 0.0);
    vec2 end = vec2(shapeForm.x, 0.0);
    float overlap = -0.02 * pixel;
    bool isCutOff = dot(point - start, shapeEnds.xy) < overlap || dot(point - end, shapeEnds.zw) < overlap;
    float way = clamp((point.x - start.x) / max(2.0 * shapeForm.x, 0.000001), 0.0, 1.0);
    float fromLine = distance(point, mix(start, end, way)) - mix(shapeForm.y, shapeForm.z, way);
    return isCutOff ? 1000000.0 : fromLine;
}
#endif

#ifdef ARCS
// `form` holds the direction of the arc's middle and of its end as seen from there, `ends` half its thickness.
float ArcDistance() {
    vec2 turned = vec2(abs(point.x * shapeForm.y - point.y * shapeForm.x), dot(point, shapeForm.xy));
    float radius = min(shapeBox.x, shapeBox.y) - shapeEnds.x;
    bool isBeyondEnd = shapeForm.w * turned.x > shapeForm.z * turned.y;
    float fromLine = isBeyondEnd ? length(turned - shapeForm.zw * radius) : abs(length(turned) - radius);
    return fromLine - shapeEnds.x;
}
#endif

#ifdef STARS
// `form` holds half the angle of a point, the radius of notches and points, and of the corners.
float StarDistance() {
    float angle = atan(point.x, point.y);
    angle = abs(mod(angle + shapeForm.x, 2.0 * shapeForm.x) - shapeForm.x);
    vec2 folded = length(point) * vec2(cos(angle), sin(angle));
    vec2 tip = vec2(shapeForm.z, 0.0);
    vec2 edge = shapeForm.y * vec2(cos(shapeForm.x), sin(shapeForm.x)) - tip;
    vec2 fromTip = folded - tip;
    float distance = length(fromTip - edge * clamp(dot(fromTip, edge) / dot(edge, edge), 0.0, 1.0));
    bool isInside = edge.x * fromTip.y > edge.y * fromTip.x;
    return (isInside ? -distance : distance) - shapeForm.w;
}
#endif

float EdgeDistance() {
#if defined(BOXES)
    return BoxDistance();
#elif defined(ARCS)
    return ArcDistance();
#elif defined(STARS)
    return StarDistance();
#else
    int function = int(shapeStyle.x);
    return function == BOX_FUNCTION ? BoxDistance()
        : function == ELLIPSE_FUNCTION ? EllipseDistance()
        : LineDistance();
#endif
}

float Coverage(float distance) { return clamp(0.5 - distance / pixel, 0.0, 1.0); }

void main() {
    float distance = EdgeDistance();
    float beyondOutline = distance - shapeStyle.z - shapeStyle.w;
    if (shapeBox.w > 0.0) { // a shadow
        result = shapeColor * (1.0 - smoothstep(-shapeBox.w, shapeBox.w, beyondOutline)) * ClipCoverage();
        return;
    }

    vec2 way = clamp(0.5 + point / (2.0 * shapeBox.xy), 0.0, 1.0);
    vec4 fill = mix(shapeColor, shapeSecondColor, shapeStyle.y > 0.5 ? way.x : way.y);
#ifdef TEXTURED
    vec2 picturePoint = 0.5 + point * vec2(0.5, -0.5) / shapeBox.xy;
    fill *= texture(picture, mix(shapePart.xy, shapePart.zw, picturePoint));
#endif
    vec4 covered = shapeOutlineColor * Coverage(beyondOutline);
    covered = mix(covered, shapeGapColor, Coverage(distance - shapeStyle.w));
    result = mix(covered, fill, Coverage(distance)) * ClipCoverage();
}
)";

// ---- The whole picture -------------------------------------------------------------------------------

const std::string_view fullVertex = R"(
uniform float up; // 1 where the first row is the lowest, -1 where it is the top one
out vec2 point;

void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0;
    gl_Position = vec4(corner, 0.0, 1.0);
    point = vec2(0.5 + 0.5 * corner.x, 0.5 - 0.5 * corner.y * up);
}
)";

const std::string_view yuvFragment = R"(
uniform sampler2D first;
uniform sampler2D second;
uniform sampler2D third;
uniform vec3 black;
uniform mat3 toRgb;
in vec2 point;
out vec4 result;

void main() {
#if defined(YUYV)
    ivec2 place = ivec2(point * vec2(textureSize(first, 0) * ivec2(2, 1)));
    vec4 pair = texelFetch(first, ivec2(place.x / 2, place.y), 0);
    vec3 yuv = vec3((place.x & 1) == 0 ? pair.r : pair.b, pair.g, pair.a);
#elif defined(NV12)
    vec3 yuv = vec3(texture(first, point).r, texture(second, point).rg);
#else
    vec3 yuv = vec3(texture(first, point).r, texture(second, point).r, texture(third, point).r);
#endif
    result = vec4(clamp(toRgb * (yuv - black), 0.0, 1.0), 1.0);
}
)";

const std::string_view effectFragment = R"(
uniform sampler2D picture;
uniform float aspect;
uniform vec4 wave;        // where it comes from; how far it is, in heights; how far it pushes
uniform float aberration; // how far red and blue go apart
in vec2 point;
out vec4 result;

void main() {
    vec2 place = point;
    vec2 fromCenter = (place - wave.xy) * vec2(aspect, 1.0);
    float distance = max(length(fromCenter), 0.0001);
    float push = wave.w * (1.0 - smoothstep(0.0, 0.12, abs(distance - wave.z)));
    place -= fromCenter / distance * push / vec2(aspect, 1.0);

    vec2 apart = (place - 0.5) * aberration;
    result = vec4(texture(picture, place + apart).r, texture(picture, place).g,
        texture(picture, place - apart).b, 1.0);
}
)";

const std::string_view blurFragment = R"(
uniform sampler2D picture;
uniform vec2 stride; // from one sample to the next
in vec2 point;
out vec4 result;

void main() {
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int i = -6; i <= 6; ++i) {
        float weight = exp(-float(i * i) / 14.0);
        sum += texture(picture, point + stride * float(i)) * weight;
        weights += weight;
    }
    result = sum / weights;
}
)";

} // namespace Shaders
