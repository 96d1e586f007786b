#pragma once

#include "engine/async/Event.h"
#include "engine/core/Rect.h"
#include "engine/physics/Touching.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/kit/body/CustomLabel.h"

#include <string>
#include <vector>

namespace Bomblin {

// A solid wall that removes what flies against it.
class BoundaryDestructive : public Component {
public:
    std::vector<std::string> ignoredTags; // set by the scene; "Boundary" is always ignored

    // Of what has labels, with the place where it came against the wall.
    Event<std::vector<CustomLabel::Key>, glm::vec3> destroyedObjectLabels;

protected:
    void OnCreated() override;

private:
    void HandleContact(const Contact& contact);
};

BoundaryDestructive& AddBoundary(SceneObject& parent, const Rect& area);

} // namespace Bomblin
