#pragma once // not used by the application yet

#include "engine/async/Lifetime.h"
#include "engine/scene/Component.h"

#include <glm/glm.hpp>

// Makes the canvas on the same object as large as it can be while so many of its units can be seen, on any
// display. In place of a CanvasScaler.
class CanvasFitter : public Component {
public:
    glm::vec2 referenceResolution {800, 600};

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Handle();

    Lifetime rendering_;
};
