#pragma once

#include "engine/render/Color.h"
#include "gameframework/kit/hud/PopUp.h"

#include <optional>

class TextRenderer;

// What a hit was worth.
class PopScore : public PopUp {
public:
    int score = 0;
    std::optional<Color> overrideColor;

    // Set by the scene
    Ref<TextRenderer> scoreLabel;
    Color positiveColor = white;
    Color negativeColor {1, 0, 0, 1}; // also of 0

protected:
    void Show() override;
};
