#include "engine/camera/virtualplayer/Rasterizer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace virtualplayer {

namespace {
constexpr int fineness = 2;
}

void Rasterizer::Draw(
    glm::ivec2 pictureSize, std::span<const Corner> corners, std::span<const std::array<int, 3>> triangles) {
    glm::vec2 low(pictureSize), high(0);
    for (const Corner& corner : corners) {
        low = glm::min(low, corner.pixel);
        high = glm::max(high, corner.pixel);
    }
    const glm::ivec2 first = glm::max(glm::ivec2(glm::floor(low)), 0);
    const glm::ivec2 last = glm::min(glm::ivec2(glm::ceil(high)), pictureSize);
    const bool isInPicture = first.x < last.x && first.y < last.y;
    origin_ = first * fineness;
    size_ = isInPicture ? (last - first) * fineness : glm::ivec2(0);
    samples_.resize(std::max(samples_.size(), std::size_t(size_.x) * size_.y), glm::vec4(0));

    for (const auto& [a, b, c] : triangles)
        Fill(corners[a], corners[b], corners[c]);
    AverageSamples();
}

void Rasterizer::Fill(const Corner& a, const Corner& b, const Corner& c) {
    const glm::vec2 offset = glm::vec2(origin_) + 0.5f;
    const glm::vec2 p = a.pixel * float(fineness) - offset, q = b.pixel * float(fineness) - offset,
                    r = c.pixel * float(fineness) - offset;
    const float area = (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x);
    if (area >= 0)
        return; // seen from behind, as picture rows run downwards
    const glm::vec2 pq = (q - p) / area, pr = (r - p) / area;

    const int left = std::max(0, int(std::ceil(std::min({p.x, q.x, r.x}))));
    const int right = std::min(size_.x - 1, int(std::floor(std::max({p.x, q.x, r.x}))));
    const int top = std::max(0, int(std::ceil(std::min({p.y, q.y, r.y}))));
    const int bottom = std::min(size_.y - 1, int(std::floor(std::max({p.y, q.y, r.y}))));
    const glm::vec4 atA(a.color, 1 / a.depth);
    const glm::vec4 toB = glm::vec4(b.color, 1 / b.depth) - atA;
    const glm::vec4 toC = glm::vec4(c.color, 1 / c.depth) - atA;
    for (int y = top; y <= bottom; ++y) {
        glm::vec4* row = &samples_[std::size_t(y) * size_.x];
        for (int x = left; x <= right; ++x) {
            const glm::vec2 point = glm::vec2(x, y) - p;
            const float shareOfB = point.x * pr.y - point.y * pr.x;
            const float shareOfC = pq.x * point.y - pq.y * point.x;
            const glm::vec4 here = atA + shareOfB * toB + shareOfC * toC;
            // Without branches: a triangle is a few samples wide, and the processor would often guess
            // wrongly.
            const bool isSeen =
                (shareOfB >= 0) & (shareOfC >= 0) & (shareOfB + shareOfC <= 1) & (here.w > row[x].w);
            row[x] = isSeen ? here : row[x];
        }
    }
}

void Rasterizer::AverageSamples() {
    pixels_.clear();
    for (int y = 0; y < size_.y; y += fineness) {
        for (int x = 0; x < size_.x; x += fineness) {
            glm::vec4 sum(0);
            for (int i = 0; i < fineness * fineness; ++i) {
                glm::vec4& sample = samples_[std::size_t(y + i / fineness) * size_.x + x + i % fineness];
                if (sample.w > 0)
                    sum += glm::vec4(glm::vec3(std::exchange(sample, glm::vec4(0))), 1);
            }
            pixels_.push_back(sum / float(fineness * fineness));
        }
    }
}

void Rasterizer::DrawOver(Image& picture) const {
    const glm::vec4* drawn = pixels_.data();
    for (int y = 0; y < size_.y; y += fineness) {
        std::uint8_t* pixel = PixelAt(picture, (origin_ + glm::ivec2(0, y)) / fineness);
        for (int x = 0; x < size_.x; x += fineness, pixel += 4, ++drawn) {
            if (drawn->w == 0)
                continue;
            for (int channel = 0; channel < 3; ++channel) {
                const float value = pixel[channel] * (1 - drawn->w) + 255 * (*drawn)[channel];
                pixel[channel] = std::uint8_t(std::clamp(value, 0.0f, 255.0f));
            }
        }
    }
}

} // namespace virtualplayer
