#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/text/LocalizationFontSettings.h"
#include "gameframework/ingame/summary/GameSummaryViewTextContainer.h"

#include <glm/glm.hpp>

#include <vector>

class UIImage;

// The part of the summary that suits one type of game.
class GameSummaryViewSection : public Component {
public:
    // Set by the template
    std::vector<Ref<GameSummaryViewTextContainer>> textContainerList;
    Ref<UIImage> thumbnail;      // may be missing
    glm::vec2 titlePosition {0}; // where the section leaves room for it, from the middle of the screen
    LocalizationFontSettings normalFont;
    LocalizationFontSettings winnerFont;

    // Empty if there is none.
    Ref<GameSummaryViewTextContainer> ContainerOf(GameSummaryViewTextContainer::Player player) const;
};
