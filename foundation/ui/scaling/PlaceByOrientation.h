#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Place.h"

enum class ScreenOrientation;

// Puts an element elsewhere when the screen is turned.
class PlaceByOrientation : public Component {
public:
    Place landscape;
    Place portrait;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    ScreenOrientation shown_ {};
};

// PlaceBy(AddLabel(view, ...), MiddleLeft({96, 0}), BottomCenter({0, 400}));
void PlaceBy(const Component& element, const Place& landscape, const Place& portrait);
