#include "engine/render/components/MeshRenderer.h"

#include <algorithm>

void MeshRenderer::Draw(Drawing& drawing) {
    const glm::mat4& toWorld = transform().worldMatrix();
    if (drawing.viewer().hasPerspective && sortsTriangles)
        drawing.DrawMesh(toWorld, vertices, IndicesBackToFront(drawing.viewer()), picture, color);
    else
        drawing.DrawMesh(toWorld, vertices, indices, picture, color);
}

std::vector<std::uint16_t> MeshRenderer::IndicesBackToFront(const Viewer& viewer) const {
    struct Triangle {
        float depth;
        std::size_t firstIndex;
    };
    std::vector<Triangle> triangles;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const glm::vec3 sum = vertices[indices[i]].position + vertices[indices[i + 1]].position
            + vertices[indices[i + 2]].position;
        triangles.push_back({glm::dot(transform().ToWorld(sum / 3.0f), viewer.forward), i});
    }
    std::ranges::stable_sort(triangles, std::greater(), &Triangle::depth);

    std::vector<std::uint16_t> sorted;
    for (const Triangle& triangle : triangles)
        for (std::size_t corner = 0; corner < 3; ++corner)
            sorted.push_back(indices[triangle.firstIndex + corner]);
    return sorted;
}
