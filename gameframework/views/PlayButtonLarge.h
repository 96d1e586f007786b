#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/text/TextSource.h"

class ActivityBase;
class Button;
class Label;
class ShapeImage;
class UIImage;

// A button that starts a game, in the game's own colours.
class PlayButtonLarge : public Component {
public:
    // Set by the template
    Ref<ShapeImage> background;
    Ref<Label> text;
    Ref<UIImage> icon;

    static PlayButtonLarge& On(Button& button); // one that has a sign and a text

    void UpdateButtonStyle(const ActivityBase& game, bool updateSprite, bool updateText);
    void UpdateReplayButtonStyle(const ActivityBase& game); // keeps its sign and its text

    static TextSource GetPlayButtonText(const ActivityBase& game);
};
