#pragma once

#include "engine/ui/Elements.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewSection.h"

// What the sections of the summary are made of, for the games that bring their own. Places are those of a
// screen of 1920 x 1080, counted from the middle.
namespace GameSummaryTemplate {

constexpr float scoreMiddle = -460; // of the circle on the floor
constexpr glm::vec2 aboveTheScore(scoreMiddle, 381);
constexpr glm::vec2 aboveTheCards(0, 400);
inline const Place besideTheScore = Center({442, 76}, {844, 475});

template <class Section>
Section& AddSection(GameSummaryView& view, const char* name, glm::vec2 titlePosition) {
    Section& section = AddGroup(view, {.name = name}).object().Add<Section>();
    section.titlePosition = titlePosition;
    return section;
}

// The picture of the session with a white edge. A tap plays its video.
UIImage& AddThumbnail(GameSummaryView& view, ElementParent section, const Place& place);
UIImage& AddThumbnail(View& view, ElementParent section, const Place& place, std::function<void()> onTap);

// A card with a player's name and score, in that player's colour.
GameSummaryViewTextContainer& AddPlayer(
    GameSummaryViewSection& section, GameSummaryViewTextContainer::Player player, float middle);

} // namespace GameSummaryTemplate
