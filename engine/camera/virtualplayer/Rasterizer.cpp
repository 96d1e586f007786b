#include "engine/camera/virtualplayer/Rasterizer.h"

#include <algorithm>
#include <cmath>

namespace virtualplayer {

namespace {
constexpr int fineness = 2;
}

void Rasterizer::Draw(
    Image& picture, std::span<const Corner> corners, std::span<const std::array<int, 3>> triangles) {
    glm::vec2 low(picture.size()), high(0);
    for (const Corner& corner : corners) {
        low = glm::min(low, corner.pixel);
        high = glm::max(high, corner.pixel);
    }
    const glm::ivec2 first = glm::max(glm::ivec2(glm::floor(low)), 0);
    const glm::ivec2 last = glm::min(glm::ivec2(glm::ceil(high)), picture.size());
    if (first.x >= last.x || first.y >= last.y)
        return;
    origin_ = first * fineness;
    size_ = (last - first) * fineness;
    samples_.assign(std::size_t(size_.x) * size_.y, {});

    for (const auto& [a, b, c] : triangles)
        Fill(corners[a], corners[b], corners[c]);
    Blend(picture);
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
    const glm::vec3 nearness(1 / a.depth, 1 / b.depth, 1 / c.depth);
    for (int y = top; y <= bottom; ++y) {
        for (int x = left; x <= right; ++x) {
            const glm::vec2 point = glm::vec2(x, y) - p;
            const float toB = point.x * pr.y - point.y * pr.x;
            const float toC = pq.x * point.y - pq.y * point.x;
            if (toB < 0 || toC < 0 || toB + toC > 1)
                continue;
            const glm::vec3 share(1 - toB - toC, toB, toC);
            const float here = glm::dot(share, nearness);
            Sample& sample = samples_[std::size_t(y) * size_.x + x];
            if (here > sample.nearness)
                sample = {share.x * a.color + share.y * b.color + share.z * c.color, here};
        }
    }
}

void Rasterizer::Blend(Image& picture) const {
    for (int y = 0; y < size_.y; y += fineness) {
        for (int x = 0; x < size_.x; x += fineness) {
            glm::vec3 sum(0);
            int hits = 0;
            for (int i = 0; i < fineness * fineness; ++i) {
                const Sample& sample = samples_[std::size_t(y + i / fineness) * size_.x + x + i % fineness];
                if (sample.nearness == 0)
                    continue;
                sum += sample.color;
                ++hits;
            }
            if (hits == 0)
                continue;
            std::uint8_t* pixel = PixelAt(picture, (origin_ + glm::ivec2(x, y)) / fineness);
            const float behind = 1 - float(hits) / (fineness * fineness);
            for (int channel = 0; channel < 3; ++channel) {
                const float value = pixel[channel] * behind + 255 * sum[channel] / (fineness * fineness);
                pixel[channel] = std::uint8_t(std::clamp(value, 0.0f, 255.0f));
            }
        }
    }
}

} // namespace virtualplayer
