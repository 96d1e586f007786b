#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Elements.h"

class ActivityBase;

// The floor of a sports hall in a game's colour, with the figure that stands for the game.
class GameBackground : public Component {
public:
    Ref<ShapeImage> floor;
    Ref<UIImage> figure; // may be missing

    void Show(const ActivityBase& game);
};

enum class WithFigure { No, Yes };
GameBackground& AddGameBackground(ElementParent parent, WithFigure withFigure);
