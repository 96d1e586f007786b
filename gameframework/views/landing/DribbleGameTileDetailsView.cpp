/*
 * Shows a high score at the play button of each game instead of one for the whole tile, and
 * updates these texts whenever the model publishes new scores.
 */
#include "gameframework/views/landing/DribbleGameTileDetailsView.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/views/ScoreText.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "gameframework/views/landing/PlayButtonWithMetadata.h"

Template<GameTileDetailsView> DribbleGameTileDetailsView::StandardTemplate() {
    return {"DribbleGameTileDetailsView", [](SceneObject& object) -> GameTileDetailsView& {
                MakeScreen(object, {});
                GameTileDetailsView& view = object.Add<DribbleGameTileDetailsView>();
                // Leaves out the standard high score, since the scores stand at the buttons here.
                FillStandardTemplate(view, WithHighScore::No);
                view.highScoreLocalizationKey = Localized("landing_high_score_of_game");
                return view;
            }};
}

void DribbleGameTileDetailsView::SetupBindingToHighlights() {
    model()->highScoreStringByGame.Subscribe(*this,
        [this](const std::map<std::string, double>& scores) { UpdateViewWithHighScoreByGame(scores); });
}

void DribbleGameTileDetailsView::UpdateViewWithHighScoreByGame(
    const std::map<std::string, double>& scoreByGame) {
    // Goes by the tile's games and not by the scores, so a game without a score is visited too and
    // gets an empty text in place of an old one.
    for (const std::shared_ptr<ActivityBase>& game : model()->gameTile.value()->games) {
        const std::string key(GameIdMethods::StringValue(game->id));
        const auto button = buttonByGame.find(key);
        // A game may have no button in this view.
        if (button == buttonByGame.end())
            continue;
        const auto score = scoreByGame.find(key);
        button->second->Find<PlayButtonWithMetadata>()->UpdateButtonMetadata(score == scoreByGame.end()
                ? ""
                : highScoreLocalizationKey.With("scoreString", ScoreText(score->second, false)).Text());
    }
    // Comes after the loop, when the buttons have their new texts.
    FitPlayButtons();
}
