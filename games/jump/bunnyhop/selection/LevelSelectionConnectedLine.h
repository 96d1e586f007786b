#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRectangle.h"

namespace BunnyHop {

struct LevelSelectionConnectedLineDetail {
    Ref<UIRectangle> line;
    Ref<UIRectangle> referenceStartPoint;
    Ref<UIRectangle> referenceEndPoint;
};

// For a map whose levels stand in one row: stretches each kind of line between two points.
class LevelSelectionConnectedLine : public Component {
public:
    // Set by the template
    LevelSelectionConnectedLineDetail solidLine;
    LevelSelectionConnectedLineDetail nonSolidLine;
    LevelSelectionConnectedLineDetail dashLine;

    void UpdateLines() const {
        for (const auto& [line, start, end] : {solidLine, nonSolidLine, dashLine})
            line->SetSize(Axis::Horizontal, end->anchoredPosition().x - start->anchoredPosition().x);
    }
};

} // namespace BunnyHop
