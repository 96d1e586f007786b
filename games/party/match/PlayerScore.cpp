#include "games/party/match/PlayerScore.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"
#include "games/party/core/Players.h"
#include "games/party/match/ConfettiBurst.h"

#include <algorithm>
#include <string>

namespace Bomblin::Landing {

constexpr int starCount = 5;

SceneObject& AddPlayerName(ElementParent parent, int playerIndex, const Place& place) {
    const Pill pill = AddPill(parent,
        {.text = Localized("party_player").With("0", std::to_string(playerIndex + 1)),
            .size = Look::headingText,
            .color = TextColorOn(playerIndex),
            .background = PlayerColor(playerIndex),
            .height = Look::roundButtonSize,
            .minWidth = 480,
            .place = place,
            .name = "PlayerName"});
    pill.surface->look.outline = 8;
    pill.surface->look.outlineColor = TextColorOn(playerIndex);
    return pill.surface->object();
}

PlayerScore& PlayerScore::AddTo(ElementParent parent, int playerIndex) {
    SceneObject& object = AddGroup(
        parent, {.place = Center({SideOf(playerIndex) * 430, -110}, {740, 640}), .name = "PlayerScore"})
                              .object();
    PlayerScore& score = object.Add<PlayerScore>();
    score.confetti = AddGroup(object, {.place = Center(), .name = "Confetti"}).object();
    score.confetti->Add<ConfettiBurst>();
    score.confetti->SetActive(false);

    ShapeImage& panel = AddPanel(object, {.color = Look::ink, .cornerRadius = Look::dialogRadius});
    AddPlayerName(panel, playerIndex, Center({0, 312}));
    score.scoreLabel = AddLabel(panel,
        {.text = "0",
            .size = Look::heroText,
            .color = playerIndex == 0 ? Look::sun : white,
            .place = Center({0, 60})});
    for (int i = 0; i < starCount; ++i) {
        const Place place = Center({132 * float(i - starCount / 2), -200});
        AddSketchImage(panel, Sketch().Star({0, 4}, 56, 5, 0.55f, Look::line), place);
        SceneObject& star =
            AddSketchImage(panel, Sketch().Figure("star", {0, 0}, 132, {.isEdged = false}), place).object();
        star.SetActive(false);
        score.stars.push_back(star);
    }
    return score;
}

void PlayerScore::SetGameScore(int score) const { scoreLabel->SetText(std::to_string(score)); }

void PlayerScore::SetCurrentStar(int numberOfStar) const {
    for (int i = 0; i < std::min(numberOfStar, int(stars.size())); ++i) {
        if (stars[i]->IsActive())
            continue;
        stars[i]->SetActive(true);
        PopIn(*stars[i], 1.6f, 0.25f);
    }
}

} // namespace Bomblin::Landing
