/*
 * Builds the first page for new players, with a figure, a title, a text and one button, and shows
 * when it is waiting. The button goes through NextPressed to the model, whose subscribers do the
 * work. They can call SetLoadingState to block the button and run the indicator meanwhile.
 */
#include "home/onboarding/OnboardingView.h"

#include "engine/text/LocalizedString.h"
#include "foundation/tiles/TileArt.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "foundation/ui/widgets/LoadingIndicator.h"

// Blocks the button and starts the indicator together, so a second press cannot come in during
// loading. False undoes both, and the rewind puts the animation back to its beginning.
void OnboardingView::SetLoadingState(bool isLoading) {
    nextButton->isInteractable = !isLoading;
    loadingIndicator->Do(isLoading ? TweenCommand::Restart : TweenCommand::Rewind);
}

static void AddArt(OnboardingView& view) {
    UIRectangle& art = AddGroup(view, {.name = "Art"});
    TileArt::HitTarget(art, {400, 140});
    TileArt::AddFigure(art, "hand-with-fingers-splayed", {256, 168}, 190, 24);
    // Scales the whole group, so the figure and its hit target grow by the same factor.
    art.transform().SetLocalScale(glm::vec3(1.9f));
    PlaceBy(art, Center({200, -60}, TileArt::size), TopCenter({-160, 380}, TileArt::size));
}

Template<OnboardingView> OnboardingView::StandardTemplate() {
    return ViewTemplate<OnboardingView>({.name = "OnboardingView"}, [](OnboardingView& view) {
        view.object().Add<WholeScreenScaler>();
        AddArt(view);
        LineLayout& column =
            AddColumn(view, {.spacing = Look::gap, .horizontal = HorizontalAlignment::Left, .name = "Words"});
        // One place for each orientation of the screen; the height of 0 leaves the column's height
        // to its contents.
        PlaceBy(column, MiddleLeft({Look::safeX, 0}, {880, 0}), BottomLeft({Look::safeX, 160}, {888, 0}));
        AddLabel(column,
            {.text = Localized("onboarding_title"),
                .size = Look::titleText,
                .alignment = HorizontalAlignment::Left});
        AddLabel(column,
            {.text = Localized("onboarding_text"),
                .size = 54,
                .weight = FontWeight::Bold,
                .alignment = HorizontalAlignment::Left});
        // The button has a row of its own, whose top padding comes on top of the column's usual
        // gap.
        view.nextButton = AddButton(AddRow(column, {.padding = {.top = Look::buttonGap}}),
            {.label = Localized("onboarding_next"), .icon = "next", .name = "Next", .onClick = [&view] {
                 view.NextPressed();
             }});
        view.loadingIndicator = AddLoadingIndicator(view);
        // Otherwise it would turn from the start, before SetLoadingState(true) asks for it.
        view.loadingIndicator->playsWhenCreated = false;
        view.object().Add<KeyboardController>().buttons = {{view.nextButton, 0}};
    });
}
