#pragma once

#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "foundation/ui/View.h"

#include <map>
#include <memory>
#include <string>

class ActivityBase;
class Button;
class GameBackground;
class GameTitle;
class GameFlexiblePlayerNumberSelector;
class GamePlayButtonController;
class GameTile;
class GameTileDetailsTeaserContainer;
class GameTileDetailsViewModel;
class Label;
class GridLayout;

// The landing view of a game: its first screen, and the one to which every session returns. It shows the
// game's art, the best score, and a button for each way to play.
class GameTileDetailsView : public View {
public:
    // Set by the template. The labels, the teaser and the button for mods may be missing.
    Ref<GameTitle> titleImage;
    Ref<GameBackground> backgroundImage;
    Ref<Label> highScoreLabel;
    LocalizedString highScoreLocalizationKey; // with the argument "scoreString"
    Ref<SceneObject> highScoreCaption;        // seen with the score
    Ref<Label> footerLabel;
    Ref<Button> highlightsButton;
    Ref<Button> helpButton;
    Ref<Button> modSelectionButton;
    Template<GamePlayButtonController> playButtonPref;
    Ref<GridLayout> buttonContainer; // gets a play button for each game
    Ref<GameFlexiblePlayerNumberSelector> flexiblePlayerNumberSelector;
    Ref<GameTileDetailsTeaserContainer> teaserContainer;

    std::map<std::string, Ref<SceneObject>> buttonByGame; // by GameIdMethods::StringValue

    static Template<GameTileDetailsView> StandardTemplate();
    enum class WithHighScore { No, Yes };
    static void FillStandardTemplate(GameTileDetailsView& view, WithHighScore withHighScore);

    void SetModel(std::shared_ptr<GameTileDetailsViewModel> model);
    const std::shared_ptr<GameTileDetailsViewModel>& model() const { return model_; }

    void OnHelpPressed();
    void OnClosePressed();
    void OnHighlightsPressed();
    void OnModSelectionPressed();
    virtual void OnPlayPressed(const std::shared_ptr<ActivityBase>& game);
    virtual void OnPlayLongPressed(const std::shared_ptr<ActivityBase>& game);

    bool OnBackPressed() override { return false; }

protected:
    void OnEnabled() override;

    // Landing views of particular games may do these otherwise.
    virtual void SetupBindingToHighlights();
    virtual void SetupPlayButtons(const GameTile& tile);
    virtual void SetButtonsContainerActive();

    void FitPlayButtons();
    void UpdateView(const GameTile& tile);
    void UpdateViewWithHighScore(const std::string& scoreString);
    void UpdateHighlightsButtonVisibility(bool isVisible);

private:
    void BindNotifyMeButton();
    void ShowPlayerNumberSelector();
    void ShowState(const GameTile& tile);

    std::shared_ptr<GameTileDetailsViewModel> model_;
};
