#pragma once

#include "engine/ui/Elements.h"

class ActivityBase;

// What a game is called: a picture, or else a text in the player's language.
class GameTitle : public Component {
public:
    Ref<UIImage> image;
    Ref<Label> text;

    void Show(const ActivityBase& game);
};

struct GameTitleOptions {
    float textSize = Look::titleText;
    HorizontalAlignment alignment = HorizontalAlignment::Left;
    Place place; // with a size: the title fits into it
};
GameTitle& AddGameTitle(ElementParent parent, const GameTitleOptions& options);
