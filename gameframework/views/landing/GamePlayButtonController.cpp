/*
 * Starts a game from a tap on the button of the same object; game and gameTileView must be set
 * before that, as the tap uses both.
 */
#include "gameframework/views/landing/GamePlayButtonController.h"

#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/views/landing/GameTileDetailsView.h"

#include <fmt/format.h>

static constexpr double longestTap = 2; // seconds

void GamePlayButtonController::OnCreated() {
    Button& button = *object().Find<Button>();
    button.pressed.Subscribe(*this, [this](const PointerEvent&) { pointerDownTime_ = Now().gameSeconds(); });
    button.tapped.Subscribe(*this, [this, &button](const PointerEvent&) {
        // Pressed at 10 s, a tap that ends at 11.9 s plays and one at 12 s does not.
        if (button.CanBeUsed() && Now().gameSeconds() - pointerDownTime_ < longestTap)
            PlayButtonDidClicked();
    });
}

void GamePlayButtonController::PlayButtonDidClicked() {
    Log(LogLevel::Line, fmt::format("Clicked! activity ID = {}", GameIdMethods::Name(game->id)));
    gameTileView->OnPlayPressed(game);
}
