/*
 * Keeps a box around the given nodes and refits it on every frame. When a required node is hidden
 * the box turns invalid but keeps its last position and size; while debugging, fitting is skipped
 * and the values set by hand are shown.
 */
#include "gameframework/kit/body/PoseBox.h"

#include <algorithm>

constexpr float screenHeight = 2; // in the world, from 0 up

void PoseBox::OnFrame() {
    if (!isDebugging) {
        if (vertices.size() < 2)
            throw std::invalid_argument("Vertices must have at least 2 members");
        isValid_ = !requireAllVertices
            || std::all_of(
                vertices.begin(), vertices.end(), [](const auto& vertex) { return vertex->IsActive(); });
        if (!isValid_)
            return;
        FitAroundVertices();
    }
    if (debugView && debugView->IsActive()) {
        debugView->transform().SetPosition(position);
        debugView->transform().SetLocalScale(size);
    }
}

void PoseBox::FitAroundVertices() {
    // Starting from a real vertex, not zero, keeps the origin out of the box.
    glm::vec3 min = vertices.front()->transform().position();
    glm::vec3 max = min;
    for (const Ref<SceneObject>& vertex : vertices) {
        min = glm::min(min, vertex->transform().position());
        max = glm::max(max, vertex->transform().position());
    }
    // Gives a middle of 1 and a height of 2, wherever the nodes are.
    if (isFullScreenHeight) {
        min.y = 0;
        max.y = screenHeight;
    }
    min.x -= paddingLeft;
    max.x += paddingRight;
    position = {(min.x + max.x) / 2, (min.y + max.y) / 2, 0};
    size = {max.x - min.x, max.y - min.y, 0};
}
