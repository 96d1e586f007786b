/*
 * Declares a view that shows one game with its title, background, best score and play button, and
 * passes taps on to a shared model.
 */
#pragma once // not used by the application yet

#include "foundation/ui/View.h"

#include <memory>
#include <string>

class ActivityBase;
class Button;
class GameBackground;
class GameTitle;
class GameDetailsViewModel;
class Label;
class PlayButtonLarge;

// The landing view of a single game.
class GameDetailsView : public View {
public:
    // Set by the template
    Ref<GameTitle> titleImage;
    Ref<GameBackground> backgroundImage;
    Ref<Label> highScoreLabel;
    // May be unset, as the visibility update checks it first; the other refs must be set before
    // SetModel, whose subscriptions use them.
    Ref<Button> highlightsButton;
    Ref<PlayButtonLarge> playButton;

    void SetModel(std::shared_ptr<GameDetailsViewModel> model);
    const std::shared_ptr<GameDetailsViewModel>& model() const { return model_; }

    void OnHelpPressed();
    void OnPlayPressed();
    void OnClosePressed();
    void OnHighlightsPressed();

protected:
    void OnEnabled() override;

private:
    void UpdateViewWithNewGameBase(const ActivityBase& game);
    void UpdateViewWithHighScore(const std::string& scoreString);
    void UpdateHighlighsButtonVisibility(bool isVisible);

    std::shared_ptr<GameDetailsViewModel> model_;
};
