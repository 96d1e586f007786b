/*
 * Fills the landing page of a game from its model and sends presses back as messages. SetModel has
 * to come first: it subscribes to the tile, which draws the page through UpdateView, and then to
 * the notify-me action, the score and the highlights flag. Presses are not acted on here but
 * published on the model's brokers for others to handle. Whether the play buttons are seen is
 * settled in two steps, first by the choice of player number and then by the state of the tile,
 * and the later step wins.
 */
#include "gameframework/views/landing/GameTileDetailsView.h"

#include "engine/ui/Elements.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/ui/KeyboardController.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/landing/GameFlexiblePlayerNumberSelector.h"
#include "gameframework/views/landing/GamePlayButtonController.h"
#include "gameframework/views/landing/GameTileDetailsNotifyMeButton.h"
#include "gameframework/views/landing/GameTileDetailsTeaserContainer.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "progression/mods/ModManager.h"

using Action = GameTileDetailsViewModel::NotifyMePressedAction;

// ---- What the player does ----------------------------------------------------------------------------

void GameTileDetailsView::OnHelpPressed() { model_->onTapHelp.Publish(); }
void GameTileDetailsView::OnClosePressed() { model_->onTapClose.Publish(); }
void GameTileDetailsView::OnHighlightsPressed() { model_->onTapHighlight.Publish(); }
void GameTileDetailsView::OnModSelectionPressed() { model_->onTapModSelection.Publish(); }

void GameTileDetailsView::OnPlayPressed(const std::shared_ptr<ActivityBase>& game) {
    model_->onTapPlay.Publish(game);
}

// A long press is announced first and then sent as an ordinary play of the same game, so listeners
// of onTapPlay need not know about long presses.
void GameTileDetailsView::OnPlayLongPressed(const std::shared_ptr<ActivityBase>& game) {
    model_->onPlayLongPressed.Publish(game);
    model_->onTapPlay.Publish(game);
}

// ---- What the model says -----------------------------------------------------------------------------

static bool HasMods(const GameTile& tile) {
    const Ref<ModManager>& manager = ModManager::Instance();
    // Without a manager there is no catalog to ask for, so the answer is that there are no mods.
    if (!Utils::isModEnabled() || !manager)
        return false;
    // Only the primary game is asked; the other games of the tile do not count.
    return manager->GetModCatalog(tile.primaryGame()->id) != nullptr;
}

void GameTileDetailsView::SetModel(std::shared_ptr<GameTileDetailsViewModel> model) {
    model_ = std::move(model);
    // Subscribing hands over the current tile at once, so the page is drawn before the bindings
    // below are made. The subscription is tied to this view.
    model_->gameTile.Subscribe(*this, [this](const Ref<const GameTile>& tile) { UpdateView(*tile); });
    if (teaserContainer)
        BindNotifyMeButton();
    SetupBindingToHighlights();
    if (modSelectionButton)
        modSelectionButton->object().SetActive(HasMods(*model_->gameTile.value()));
}

void GameTileDetailsView::OnEnabled() {
    // The view can be enabled before it has a model. The exchange clears the flag while reading
    // it, so a new best score leads to one fetch and not to another each time the view is shown
    // again.
    if (model_ && std::exchange(model_->updateOnEnable, false))
        Forget(model_->FetchData());
}

void GameTileDetailsView::BindNotifyMeButton() {
    const Ref<GameTileDetailsNotifyMeButton> button = teaserContainer->notifyMeButton;
    model_->notifyMePressedAction.Subscribe(*this, [button](Action action) {
        // Exactly one of the two images is active: all-set for ShowAllSetAlert, the call to action
        // for every other value.
        button->callToActionImage->SetActive(action != Action::ShowAllSetAlert);
        button->allSetImage->SetActive(action == Action::ShowAllSetAlert);
    });
    button->didPress.Subscribe(*this, [this](const Ref<GameTileDetailsNotifyMeButton>&) {
        // Read when the button is pressed, so analytics and listeners both get the action that is
        // current then.
        const Action action = model_->notifyMePressedAction.value();
        Analytics::TrackTapNotifyMe(
            NotifyMePressedActionExtensions::AnalyticsString(action), *model_->gameTile.value());
        model_->onNotifyMePressed.Publish(action);
    });
}

void GameTileDetailsView::SetupBindingToHighlights() {
    // With hideHighScore no subscription is made, and the label and caption stay as the template
    // left them.
    if (!model_->gameTile.value()->hideHighScore)
        model_->highScoreString.Subscribe(
            *this, [this](const std::string& score) { UpdateViewWithHighScore(score); });
    model_->isHighlightsButtonVisible.Subscribe(
        *this, [this](bool isVisible) { UpdateHighlightsButtonVisibility(isVisible); });
}

void GameTileDetailsView::UpdateViewWithHighScore(const std::string& scoreString) {
    // Caption and label may each be missing, so the caption is handled before the early return for
    // the label. An empty score hides the caption and blanks the label, which keeps the localized
    // text from appearing around nothing.
    if (highScoreCaption)
        highScoreCaption->SetActive(!scoreString.empty());
    if (!highScoreLabel)
        return;
    if (scoreString.empty())
        highScoreLabel->SetText("");
    else
        highScoreLabel->Follow(highScoreLocalizationKey.With("scoreString", scoreString));
}

void GameTileDetailsView::UpdateHighlightsButtonVisibility(bool isVisible) {
    if (highlightsButton)
        highlightsButton->object().SetActive(isVisible);
}

// ---- The tile ----------------------------------------------------------------------------------------

void GameTileDetailsView::UpdateView(const GameTile& tile) {
    backgroundImage->Show(*tile.primaryGame());
    titleImage->Show(*tile.primaryGame());
    SetupPlayButtons(tile);
    // Must follow SetupPlayButtons, which registers the button with sort order 0 that is selected
    // here.
    if (const Ref<KeyboardController> controller = object().Find<KeyboardController>())
        controller->SelectButtonWithSortOrder(0);
    ShowPlayerNumberSelector();
    if (footerLabel && !tile.localizedFooter.IsEmpty())
        footerLabel->Follow(tile.localizedFooter);
    // Must follow ShowPlayerNumberSelector, which activates either the play buttons or the
    // selector; for a tile that is coming soon both are hidden again here.
    ShowState(tile);
    Analytics::VisitGameTile(tile);
}

void GameTileDetailsView::SetupPlayButtons(const GameTile& tile) {
    int sortOrder = 0;
    for (const std::shared_ptr<ActivityBase>& game : tile.games) {
        GamePlayButtonController& button = playButtonPref.Instantiate(buttonContainer->object());
        button.game = game;
        button.gameTileView = *this;
        button.object().Find<PlayButtonLarge>()->UpdateButtonStyle(*game, true, true);
        const Ref<LayoutElement> size = button.object().Find<LayoutElement>();
        // The game can raise the minimum width but not lower it: 300 replaces a template's 200,
        // but leaves 400 alone. An unset width counts as 0.
        if (size && game->playButtonMinWidth > size->minWidth.value_or(0))
            size->minWidth = game->playButtonMinWidth;
        buttonByGame[std::string(GameIdMethods::StringValue(game->id))] = button.object();
        RegisterButtonToKeyboardController(button.object(), sortOrder++);
    }
    FitPlayButtons();
}

// All as wide as the widest one. Where there is no room for another, the next row begins.
void GameTileDetailsView::FitPlayButtons() {
    // The search starts from the width the grid already has, so cells only grow: a cell of 200
    // with buttons of 180 and 240 becomes 240.
    for (const auto& [game, button] : buttonByGame)
        buttonContainer->cellSize.x = std::max(buttonContainer->cellSize.x, PreferredSize(*button).x);
}

void GameTileDetailsView::SetButtonsContainerActive() { buttonContainer->object().SetActive(true); }

void GameTileDetailsView::ShowPlayerNumberSelector() {
    // This view serves as the cancellation for the selector's subscriptions. A null result means
    // that the tile offers no choice of number.
    const auto selector = model_->GetFlexiblePlayerNumberSelectorViewModel(*this);
    if (selector) {
        buttonContainer->object().SetActive(false);
        flexiblePlayerNumberSelector->object().SetActive(true);
        flexiblePlayerNumberSelector->SetViewModel(selector);
    } else {
        // Goes through the virtual method so that a derived view can decide what showing the
        // buttons means.
        SetButtonsContainerActive();
        if (flexiblePlayerNumberSelector)
            flexiblePlayerNumberSelector->object().SetActive(false);
    }
}

void GameTileDetailsView::ShowState(const GameTile& tile) {
    const bool isComingSoon = tile.state == GameTile::State::ComingSoon;
    helpButton->object().SetActive(!isComingSoon);
    if (teaserContainer)
        teaserContainer->object().SetActive(isComingSoon);
    if (!isComingSoon)
        return;
    buttonContainer->object().SetActive(false);
    if (flexiblePlayerNumberSelector)
        flexiblePlayerNumberSelector->object().SetActive(false);
    if (teaserContainer) {
        teaserContainer->title->Follow(tile.localizedTeaserTitle);
        teaserContainer->message->Follow(tile.localizedTeaserMessage);
        const GameTileDetailsNotifyMeButton& button = *teaserContainer->notifyMeButton;
        // The image registered is the one shown for the current action. It takes sort order 0,
        // which the first play button also has, but that button is now hidden with its container.
        const bool isAllSet = model_->notifyMePressedAction.value() == Action::ShowAllSetAlert;
        RegisterButtonToKeyboardController(isAllSet ? *button.allSetImage : *button.callToActionImage, 0);
    }
}
