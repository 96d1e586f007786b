#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <string>

namespace Bomblin::Landing {

// A minigame's slice of the wheel, which points upwards from the hub.
class RoulettePocket : public Component {
public:
    static constexpr float radius = 340;     // pixels of a sketch
    static constexpr float share = 1.0f / 8; // of the wheel

    // Set by the template
    Ref<SceneObject> titleLabel;
    Ref<SceneObject> figure; // may be missing

    bool isNew = false; // nobody has played it to its end on this device; set before it starts

    static Template<SceneObject> StandardTemplate(const std::string& figureName, const Color& color);

protected:
    void OnStart() override { titleLabel->SetActive(isNew); }
};

} // namespace Bomblin::Landing
