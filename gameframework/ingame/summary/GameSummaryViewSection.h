#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/text/LocalizationFontSettings.h"
#include "gameframework/ingame/summary/GameSummaryViewTextContainer.h"

#include <glm/glm.hpp>

#include <vector>

class GameSummaryView;
class Session;
class UIImage;

// The part of the summary that suits one type of game. A game with a result of its own derives from it, in
// its own folder.
class GameSummaryViewSection : public Component {
public:
    // Set by the template
    std::vector<Ref<GameSummaryViewTextContainer>> textContainerList;
    Ref<UIImage> thumbnail;      // may be missing
    glm::vec2 titlePosition {0}; // where the section leaves room for it, from the middle of the screen
    LocalizationFontSettings normalFont;
    LocalizationFontSettings winnerFont;

    // Of a game's own section: whenever the summary gets a session.
    virtual void ShowResult(GameSummaryView&, const Session&) {}

    // Empty if there is none.
    Ref<GameSummaryViewTextContainer> ContainerOf(GameSummaryViewTextContainer::Player player) const;
};
