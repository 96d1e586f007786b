#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

#include <memory>
#include <string>
#include <vector>

class ActivityBase;
class Button;
class GameBackground;
class GameTitle;
class GameInstructionsViewModel;
class Label;
class PlayButtonLarge;
class UIImage;
class VideoPlayer;

// Explains a game: its videos one after another, each with a note.
class GameInstructionsView : public View {
public:
    // Set by the template
    Ref<GameTitle> titleImage;
    Ref<GameBackground> backgroundImage;
    Ref<Label> descriptionLabel; // may be missing
    Ref<Button> rightArrowButton;
    Ref<Button> leftArrowButton;
    Ref<PlayButtonLarge> playButton;
    Ref<VideoPlayer> mediaPlayer; // may be missing
    Ref<UIImage> videoDisplay;    // shows the game's figure if there are no videos; may be missing

    int videoPlayerIndex = 0; // of the video that is shown

    static Template<GameInstructionsView> StandardTemplate();

    void SetModel(std::shared_ptr<GameInstructionsViewModel> model);
    const std::shared_ptr<GameInstructionsViewModel>& model() const { return model_; }

    void OnPlayPressed();
    void OnClosePressed();
    void OnRightArrowPressed();
    void OnLeftArrowPressed();
    bool OnBackPressed() override { return false; }

private:
    void UpdateViewWithNewGameBase(const ActivityBase& game);
    void PlayVideo(int index);
    void UpdateLeftRightButtons(int index);

    std::shared_ptr<GameInstructionsViewModel> model_;
    std::string openedVideo_;
    std::vector<std::string> videos_;
    std::vector<std::string> videoNotes_;
};
