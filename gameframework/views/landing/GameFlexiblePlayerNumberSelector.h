#pragma once

#include "engine/async/Lifetime.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>

class Button;
class ElementParent;
struct GameFlexiblePlayerNumberSelectorViewModel;
class Label;
class ShapeImage;

// "2P" between two arrows, and a play button: instead of a play button for every number of players.
class GameFlexiblePlayerNumberSelector : public Component {
public:
    static GameFlexiblePlayerNumberSelector& AddTo(ElementParent parent);

    Ref<ShapeImage> selectorContainerBackground;
    Ref<Button> leftArrowButton;
    Ref<Button> rightArrowButton;
    Ref<Label> selectorText;
    Ref<Button> playButton;

    void SetViewModel(std::shared_ptr<GameFlexiblePlayerNumberSelectorViewModel> viewModel);
    void SetupBinding(); // to its model, if there is one; an earlier binding ends

private:
    void SetupPlayButton();
    void ShowNumber(int numberOfPlayers);
    void ChangeNumber(const Button& arrow, int change);

    std::shared_ptr<GameFlexiblePlayerNumberSelectorViewModel> viewModel_;
    Lifetime binding_;
};
