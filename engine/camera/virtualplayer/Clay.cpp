#include "engine/camera/virtualplayer/Clay.h"

#include <algorithm>
#include <cmath>

namespace virtualplayer {

namespace {
// The smooth minimum, which joins two distance fields: the smaller of two distances, with a rounded corner
// where they are alike.
float SoftMin(float a, float b, float softness) {
    if (softness <= 0)
        return std::min(a, b);
    const float alike = std::max(0.0f, softness - std::abs(a - b));
    return std::min(a, b) - alike * alike / (4 * softness);
}
} // namespace

Lump Lump::Egg(glm::vec3 center, glm::vec3 halves) {
    return Lump(center, center, {{0, halves.x, halves.z}}).Bulge(halves.y, halves.y);
}

// The section is round, so that any direction across the bar does for the front.
Lump::Lump(glm::vec3 from, glm::vec3 to, float startRadius, float endRadius)
    : Lump(from, to, {{0, startRadius, startRadius}, {1, endRadius, endRadius}},
        std::abs(to.z - from.z) > 0.7f * glm::distance(from, to) ? glm::vec3(0, 1, 0) : glm::vec3(0, 0, 1)) {}

Lump::Lump(glm::vec3 from, glm::vec3 to, const std::vector<Section>& sections, glm::vec3 towards)
    : start_(from), length_(glm::distance(from, to)) {
    axis_ = length_ > 0 ? (to - from) / length_ : glm::vec3(0, 1, 0);
    front_ = glm::normalize(towards - glm::dot(towards, axis_) * axis_);
    side_ = glm::cross(axis_, front_);

    const auto sizes = [&](std::size_t i) {
        return glm::vec3(sections[i].halfWidth, sections[i].halfDepth, sections[i].forwards);
    };
    const auto slope = [&](std::size_t i) {
        const std::size_t before = i > 0 ? i - 1 : i, after = std::min(i + 1, sections.size() - 1);
        return before == after
            ? glm::vec3(0)
            : (sizes(after) - sizes(before)) / (sections[after].along - sections[before].along);
    };
    table_.fill(sizes(0));
    for (std::size_t i = 0, section = 0; i < table_.size() && sections.size() > 1; ++i) {
        const float along = float(i) / (table_.size() - 1);
        while (section + 2 < sections.size() && sections[section + 1].along < along)
            ++section;
        const float width = sections[section + 1].along - sections[section].along;
        const float t = std::clamp((along - sections[section].along) / width, 0.0f, 1.0f), u = 1 - t;
        table_[i] = u * u * (1 + 2 * t) * sizes(section) + t * t * (1 + 2 * u) * sizes(section + 1)
            + width * t * u * (u * slope(section) - t * slope(section + 1));
    }
    bulge_ = {std::min(table_.front().x, table_.front().y), std::min(table_.back().x, table_.back().y)};
}

Lump& Lump::Bulge(float startBulge, float endBulge) {
    bulge_ = {startBulge, endBulge};
    return *this;
}

Lump& Lump::Square(float share) {
    squareness_ = share;
    return *this;
}

float Lump::Distance(glm::vec3 point) const {
    const glm::vec3 from = point - start_;
    const float along = glm::dot(from, axis_), inside = std::clamp(along, 0.0f, length_),
                beyond = along - inside;
    const float place = length_ > 0 ? inside / length_ * (table_.size() - 1) : 0;
    const int row = std::min(int(place), int(table_.size()) - 2);
    const glm::vec3 sizes = glm::mix(table_[row], table_[row + 1], place - row);
    const glm::vec3 away(glm::dot(from, side_), glm::dot(from, front_) - sizes.z, beyond);
    const glm::vec3 shares = away / glm::vec3(sizes.x, sizes.y, bulge_[beyond > 0]);
    float ratio = glm::length(shares);
    if (squareness_ > 0)
        ratio = glm::mix(ratio, std::sqrt(glm::length(shares * shares)), squareness_);
    return ratio > 1e-3f ? glm::length(away) * (1 - 1 / ratio) : -std::min(sizes.x, sizes.y);
}

void Lump::Widen(glm::vec3& low, glm::vec3& high) const {
    for (std::size_t i = 0; i < table_.size(); i += 4) {
        const glm::vec3 center =
            start_ + float(i) / (table_.size() - 1) * length_ * axis_ + table_[i].z * front_;
        const float beyond = i == 0 ? bulge_[0] : i + 1 == table_.size() ? bulge_[1] : 0;
        const glm::vec3 reach = glm::sqrt(side_ * side_ * table_[i].x * table_[i].x
            + front_ * front_ * table_[i].y * table_[i].y + axis_ * axis_ * beyond * beyond);
        low = glm::min(low, center - reach);
        high = glm::max(high, center + reach);
    }
}

float Clay::Distance(glm::vec3 point) const {
    float distance = 1;
    for (const Step& step : steps_) {
        const float lump = step.lump.Distance(point);
        distance = step.kind == Kind::Add ? SoftMin(distance, lump, step.softness)
                                          : -SoftMin(-distance, lump, step.softness);
    }
    for (const Plane& plane : planes_)
        distance = -SoftMin(-distance, -glm::dot(point - plane.point, plane.outwards), plane.softness);
    return distance;
}

float Clay::Front(float x, float y) const {
    float outside = 1, inside = 0;
    for (float z = 0.3f; z > -0.3f; z -= 0.005f) {
        if (Distance({x, y, z}) < 0) {
            inside = z;
            outside = z + 0.005f;
            break;
        }
    }
    for (int i = 0; i < 8; ++i) {
        const float middle = 0.5f * (inside + outside);
        (Distance({x, y, middle}) < 0 ? inside : outside) = middle;
    }
    return inside;
}

// By surface nets: each cell of a grid that the surface runs through gets a point; each edge of the grid that
// it crosses joins four of them.
Clay::Mesh Clay::Harden(float fineness) const {
    glm::vec3 low(1e9f), high(-1e9f);
    for (const Step& step : steps_) {
        if (step.kind == Kind::Add)
            step.lump.Widen(low, high);
    }
    for (const Plane& plane : planes_) {
        for (int i = 0; i < 3; ++i) {
            if (plane.outwards[i] > 0.999f)
                high[i] = std::min(high[i], plane.point[i]);
            if (plane.outwards[i] < -0.999f)
                low[i] = std::max(low[i], plane.point[i]);
        }
    }
    low -= 1.5f * fineness;
    const glm::ivec3 size = glm::ivec3((high - low) / fineness) + 3;
    const std::array<int, 3> stride {1, size.x, size.x * size.y};

    std::vector<float> distances(std::size_t(size.x) * size.y * size.z);
    const auto forEachCorner = [&](int margin, const auto& act) {
        for (int z = margin; z < size.z - margin; ++z) {
            for (int y = margin; y < size.y - margin; ++y) {
                for (int x = margin; x < size.x - margin; ++x)
                    act(glm::ivec3(x, y, z), x + y * stride[1] + z * stride[2]);
            }
        }
    };
    forEachCorner(0, [&](glm::ivec3 corner, int index) {
        distances[index] = Distance(low + fineness * glm::vec3(corner));
    });

    Mesh mesh;
    std::vector<int> pointOf(distances.size(), -1);
    forEachCorner(0, [&](glm::ivec3 corner, int index) {
        if (corner.x + 1 >= size.x || corner.y + 1 >= size.y || corner.z + 1 >= size.z)
            return;
        glm::vec3 sum(0);
        int crossings = 0;
        for (int axis = 0; axis < 3; ++axis) {
            const int u = (axis + 1) % 3, v = (axis + 2) % 3;
            for (int edge = 0; edge < 4; ++edge) {
                const int first = index + (edge & 1) * stride[u] + (edge >> 1) * stride[v];
                const float a = distances[first], b = distances[first + stride[axis]];
                if ((a < 0) == (b < 0))
                    continue;
                glm::vec3 crossing(0);
                crossing[axis] = a / (a - b);
                crossing[u] = edge & 1;
                crossing[v] = edge >> 1;
                sum += crossing;
                ++crossings;
            }
        }
        if (crossings == 0)
            return;
        glm::vec3 point = low + fineness * (glm::vec3(corner) + sum / float(crossings));
        // On to the surface itself.
        const float here = Distance(point), nearby = 0.2f * fineness;
        const glm::vec3 slope =
            (glm::vec3(Distance(point + glm::vec3(nearby, 0, 0)), Distance(point + glm::vec3(0, nearby, 0)),
                 Distance(point + glm::vec3(0, 0, nearby)))
                - here)
            / nearby;
        const glm::vec3 way = -here * slope / std::max(0.1f, glm::dot(slope, slope));
        point += way * std::min(1.0f, 0.5f * fineness / std::max(1e-9f, glm::length(way)));
        pointOf[index] = int(mesh.points.size());
        mesh.points.push_back(point);
    });
    forEachCorner(1, [&](glm::ivec3, int index) {
        for (int axis = 0; axis < 3; ++axis) {
            const bool inside = distances[index] < 0;
            if (inside == (distances[index + stride[axis]] < 0))
                continue;
            const int u = stride[(axis + 1) % 3], v = stride[(axis + 2) % 3];
            std::array<int, 4> ring {
                pointOf[index - u - v], pointOf[index - v], pointOf[index], pointOf[index - u]};
            if (!inside)
                std::swap(ring[1], ring[3]);
            mesh.triangles.push_back({ring[0], ring[1], ring[2]});
            mesh.triangles.push_back({ring[0], ring[2], ring[3]});
        }
    });
    return mesh;
}

} // namespace virtualplayer
