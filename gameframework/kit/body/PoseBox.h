#pragma once

#include "engine/scene/SceneObject.h"

#include <vector>

// A box around some nodes of a player's body.
class PoseBox : public Component {
public:
    // Set by the scene
    std::vector<Ref<SceneObject>> vertices; // two at least
    bool isFullScreenHeight = false;
    bool requireAllVertices = false; // else hidden ones count where they were last
    float paddingLeft = 0.05f;
    float paddingRight = 0.05f;
    bool isDebugging = false; // it stays as it is, and counts
    glm::vec3 position {0};   // its middle
    glm::vec3 size {0};
    Ref<SceneObject> debugView; // shows the box; may be missing

    glm::vec3 Position() const { return position; }
    glm::vec3 Size() const { return size; }
    bool IsValid() const { return isValid_ || isDebugging; }

protected:
    void OnFrame() override;

private:
    void FitAroundVertices();

    bool isValid_ = false;
};
