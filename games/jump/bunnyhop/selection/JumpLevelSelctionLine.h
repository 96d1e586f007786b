#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace BunnyHop {

// The line from a level on the map to the next one.
class JumpLevelSelctionLine : public Component {
public:
    enum class LineType { None, Solid, NonSolid, DottedLine };

    // Set by the template
    Ref<SceneObject> solidLine;    // to an open level
    Ref<SceneObject> nonSolidLine; // to a locked one
    Ref<SceneObject> dottedLine;   // after the last

    ReactiveProperty<LineType> lineType {LineType::None};

protected:
    void OnStart() override {
        lineType.Subscribe(*this, [this](LineType type) {
            solidLine->SetActive(type == LineType::Solid);
            nonSolidLine->SetActive(type == LineType::NonSolid);
            dottedLine->SetActive(type == LineType::DottedLine);
        });
    }
};

} // namespace BunnyHop
