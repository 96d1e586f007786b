/*
 * Shows one player's panel with name, score and a row of stars, and plays the effects for a round
 * that was won or tied. AddTo builds everything with the confetti, the popper and the lit stars
 * hidden. PlayConfetti must come before SetCurrentStar, because the active confetti is what marks
 * the newest star as a fresh one.
 */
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

// Matches the five stars that decide a best of nine; a longer match would need more places in the
// row.
constexpr int starCount = 5;

static Sketch Star(const char* figure, float size) {
    return Sketch().Figure(figure, {0, 0}, size, {.isEdged = false});
}

SceneObject& AddPlayerName(ElementParent parent, int playerIndex, const Place& place) {
    // Indices start at 0 and the shown numbers at 1, so index 0 becomes player 1.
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
    score.confetti->Add<ConfettiBurst>().side = SideOf(playerIndex);
    // ConfettiBurst takes its start time when it is enabled, so it has to stay inactive until the
    // burst is wanted.
    score.confetti->SetActive(false);

    ShapeImage& panel = AddPanel(object, {.color = Look::ink, .cornerRadius = Look::dialogRadius});
    AddPlayerName(panel, playerIndex, Center({0, 312}));
    score.scoreLabel = AddLabel(panel,
        {.text = "0",
            .size = Look::heroText,
            .color = playerIndex == 0 ? Look::sun : white,
            .place = Center({0, 60})});
    const Sketch popper =
        Sketch().Figure("party-popper", {0, 0}, 190, {.isFlipped = playerIndex == 1, .isEdged = false});
    score.popper = AddSketchImage(panel, popper, Center({SideOf(playerIndex) * 240, 50})).object();
    score.popper->SetActive(false);

    for (int i = 0; i < starCount; ++i) {
        // starCount / 2 is the whole number 2, so the stars lie at -264, -132, 0, 132 and 264,
        // with the third in the middle. The outline and the lit star share a place, and the same
        // index finds both.
        const Place place = Center({132 * float(i - starCount / 2), -200});
        const Sketch missing = Sketch().Star({0, 4}, 48, 5, 0.5f, Look::line, {14, Look::line});
        score.missingStars.push_back(AddSketchImage(panel, missing, place).object());
        SceneObject& star = AddSketchImage(panel, Star("star", 120), place).object();
        star.SetActive(false);
        score.stars.push_back(star);
    }
    return score;
}

void PlayerScore::SetGameScore(int score) const { scoreLabel->SetText(std::to_string(score)); }

void PlayerScore::PlayConfetti() const {
    confetti->SetActive(true);
    if (popper)
        popper->SetActive(true);
    PopIn(popper);
}

void PlayerScore::SetCurrentStar(int numberOfStar) const {
    // More stars than there are places light the whole row and no more.
    const int litCount = std::min(numberOfStar, int(stars.size()));
    // With three stars after a won round, stars[2] gets the glowing figure before it is switched
    // on below. The test for more than zero keeps the index from becoming -1.
    if (confetti->IsActive() && litCount > 0)
        if (const Ref<SketchImage> last = stars[litCount - 1]->Find<SketchImage>())
            last->sketch = Star("glowing-star", 164);
    for (int i = 0; i < litCount; ++i) {
        // Stars that are lit already are left alone, so a repeated call pops in only the added
        // ones.
        if (stars[i]->IsActive())
            continue;
        stars[i]->SetActive(true);
        if (i < int(missingStars.size()))
            missingStars[i]->SetActive(false);
        PopIn(*stars[i], 1.6f, 0.25f);
    }
}

} // namespace Bomblin::Landing
