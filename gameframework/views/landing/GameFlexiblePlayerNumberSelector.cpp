/*
 * Lets the player pick a number of players with two arrows and start the game with it. AddTo
 * builds the row of widgets and SetViewModel binds them. The number is kept only in the model's
 * numberOfPlayers: the arrows write it, its subscription redraws the text and the arrows, and the
 * play button publishes it.
 */
#include "gameframework/views/landing/GameFlexiblePlayerNumberSelector.h"

#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/tiles/GameFlexiblePlayerNumberSelectorViewModel.h"
#include "foundation/ui/KeyboardController.h"

GameFlexiblePlayerNumberSelector& GameFlexiblePlayerNumberSelector::AddTo(ElementParent parent) {
    LineLayout& row = AddRow(parent, {.name = "Player number"});
    GameFlexiblePlayerNumberSelector& selector = row.object().Add<GameFlexiblePlayerNumberSelector>();
    LineLayout& number = AddRow(row, {.background = Look::ink, .name = "Number"});
    selector.selectorContainerBackground = number.object().Find<ShapeImage>();
    selector.leftArrowButton = AddRoundButton(number, {.icon = "back", .size = Look::buttonHeight});
    selector.selectorText = AddLabel(
        number, {.text = "", .size = Look::headingText, .place = Center({}, {150, 0}), .name = "Text"});
    selector.rightArrowButton = AddRoundButton(number, {.icon = "next", .size = Look::buttonHeight});
    selector.playButton =
        AddRoundButton(row, {.icon = "play", .kind = ButtonKind::Primary, .size = Look::buttonHeight});
    return selector;
}

void GameFlexiblePlayerNumberSelector::SetViewModel(
    std::shared_ptr<GameFlexiblePlayerNumberSelectorViewModel> viewModel) {
    viewModel_ = std::move(viewModel);
    SetupBinding();
}

static void Paint(Button& button, const Color& surface, const Color& sign) {
    button.object().Find<ShapeImage>()->color = surface;
    // Inactive children count as well, so a hidden icon still takes its colour.
    button.object().FindInChildren<UIImage>(Search::InactiveToo)->color = sign;
}

void GameFlexiblePlayerNumberSelector::SetupBinding() {
    // Ending the old lifetime first keeps a second call from leaving two subscriptions on an
    // arrow, which would move the number by 2 per click.
    binding_ = Lifetime();
    if (!viewModel_)
        return;
    const Color& tint = viewModel_->playTintColor;
    const Color& background = viewModel_->playBackgroundColor;
    selectorContainerBackground->color = tint;
    selectorText->color = background;
    // The arrows have no surface of their own, so the container's tint shows through; the play
    // button swaps the two colours.
    Paint(*leftArrowButton, transparent, background);
    Paint(*rightArrowButton, transparent, background);
    Paint(*playButton, background, tint);

    viewModel_->numberOfPlayers.Subscribe(binding_, [this](int number) { ShowNumber(number); });
    leftArrowButton->clicked.Subscribe(binding_, [this] { ChangeNumber(*leftArrowButton, -1); });
    rightArrowButton->clicked.Subscribe(binding_, [this] { ChangeNumber(*rightArrowButton, 1); });
    playButton->clicked.Subscribe(
        binding_, [this] { viewModel_->playDidPressed.Publish(viewModel_->numberOfPlayers.value()); });
    SetupPlayButton();
}

void GameFlexiblePlayerNumberSelector::ShowNumber(int numberOfPlayers) {
    selectorText->SetText(std::to_string(numberOfPlayers) + "P");
    // With a range of 2 to 4, the right arrow goes off at 4, since 5 > 4, and the left one at 2,
    // since 1 < 2.
    rightArrowButton->isInteractable = numberOfPlayers + 1 <= viewModel_->maxNumberOfPlayers;
    leftArrowButton->isInteractable = numberOfPlayers - 1 >= viewModel_->minNumberOfPlayers;
}

void GameFlexiblePlayerNumberSelector::ChangeNumber(const Button& arrow, int change) {
    // The number stays in range because ShowNumber has switched off the arrow that would leave it.
    if (arrow.isInteractable)
        viewModel_->numberOfPlayers.Set(viewModel_->numberOfPlayers.value() + change);
    Select(playButton->object()); // which is what comes next
}

void GameFlexiblePlayerNumberSelector::SetupPlayButton() {
    const Ref<KeyboardController> controller = object().FindInParents<KeyboardController>();
    if (!controller || !playButton)
        return;
    controller->DeregisterButton({playButton, 0}); // of an earlier binding
    // Number 0 puts it before the view's other buttons, which begin at 100 in the standard
    // template.
    controller->RegisterButton({playButton, 0});
    controller->onLeftArrowButton = leftArrowButton;
    controller->onRightArrowButton = rightArrowButton;
}
