#include "engine/render/components/LineRenderer.h"

#include "engine/render/Drawing.h"

void LineRenderer::Draw(Drawing& drawing) {
    std::vector<glm::vec3> places = points;
    float scale = 1;
    if (space == PointSpace::Local) {
        for (glm::vec3& position : places)
            position = transform().ToWorld(position);
        scale = std::abs(transform().scale().y);
    }
    const float repetition = PictureLength() * scale;

    float length = 0;
    for (std::size_t i = 1; i < places.size(); ++i)
        length += glm::distance(places[i - 1], places[i]);

    float before = 0; // what lies behind us
    for (std::size_t i = 1; i < places.size(); ++i) {
        const float after = before + glm::distance(places[i - 1], places[i]);
        const float startWay = length > 0 ? before / length : 0;
        const float endWay = length > 0 ? after / length : 1;
        drawing.DrawLine({.start = places[i - 1],
                             .end = places[i],
                             .startWidth = scale * glm::mix(startWidth, endWidth, startWay),
                             .endWidth = scale * glm::mix(startWidth, endWidth, endWay),
                             .startColor = Mix(startColor, endColor, startWay),
                             .endColor = Mix(startColor, endColor, endWay),
                             .startCut = CornerDirection(places, i - 1),
                             .endCut = -CornerDirection(places, i)},
            {.casing = casing * scale,
                .casingColor = casingColor,
                .picture = picture,
                .pictureStart = before / repetition,
                .pictureEnd = after / repetition});
        before = after;
    }
}

// Across the line that halves a corner, forward; nothing at the ends. A line that ends where it begins has
// none.
glm::vec3 LineRenderer::CornerDirection(const std::vector<glm::vec3>& places, std::size_t index) {
    const std::size_t last = places.size() - 1;
    const bool isEnd = index == 0 || index == last;
    if (isEnd && (last < 3 || places.front() != places.back()))
        return glm::vec3(0);
    const glm::vec3 arriving = places[index] - places[isEnd ? last - 1 : index - 1];
    const glm::vec3 leaving = places[isEnd ? 1 : index + 1] - places[index];
    const float arrivingLength = glm::length(arriving), leavingLength = glm::length(leaving);
    if (arrivingLength == 0 || leavingLength == 0)
        return glm::vec3(0);
    return arriving / arrivingLength + leaving / leavingLength;
}

float LineRenderer::PictureLength() const {
    if (pictureLength > 0)
        return pictureLength;
    const glm::vec2 size = picture.size();
    return std::max(startWidth, 0.0001f) * (picture ? size.x / size.y : 1);
}
