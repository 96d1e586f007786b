/*
 * Builds the screen that explains a set-up: a video on the court floor, a line of text under it
 * and a button to go on. The builder runs when the template is instantiated and puts the parts it
 * makes into the view's fields, through which the view drives them later.
 */
#include "engine/text/LocalizedString.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"

// Is shown with the button, at its right. Both together are in the middle.
static void AddStepBackHint(Button& button) {
    button.rectangle().SetAnchoredPosition({-300, Look::safeY});
    const Label& hint = AddLabel(button,
        {.text = Localized("setup_instruction_then_step_back"),
            .place = {.anchorMin = {1, 0.5f},
                .anchorMax = {1, 0.5f},
                .pivot = {0, 0.5f},
                .position = {Look::gap * 2, 0}},
            .name = "Hint"});
    // Keeps the label out of its parent's layout, so it stays beside the button instead of being
    // arranged as part of it.
    hint.object().Add<LayoutElement>().isIgnored = true;
}

Template<SetupInstructionView> SetupInstructionView::StandardTemplate(Next next) {
    return ViewTemplate<SetupInstructionView>(
        {.name = "SetupInstruction"}, [next](SetupInstructionView& view) {
            constexpr glm::vec2 videoSize(1280, 720);
            AddCourtFloor(view);
            UIImage& video = AddPicture(view,
                {.fit = ImageFit::Cover,
                    .cornerRadius = Look::thumbnailRadius,
                    .place = TopCenter({0, Look::safeY}, videoSize),
                    .name = "Video"});
            VideoPlayer& player = video.object().Add<VideoPlayer>();
            // The picture draws the player's texture, and both sit on one object, so switching off
            // the player's object hides the video too.
            video.picture = PictureRef(player.texture());
            view.mediaPlayer = player;
            view.instructionText = AddLabel(view,
                {.text = "",
                    .size = Look::tileText,
                    .weight = FontWeight::Bold,
                    .place = BottomCenter({0, 196}, {1600, 96}),
                    .name = "Instruction"});
            view.skipButton = AddButton(view,
                {.label = Localized("button_lets_play"),
                    .icon = "play",
                    .place = BottomCenter({0, Look::safeY}),
                    .name = "Skip"});
            // Has to follow the button's creation, as it moves the button 300 to the left to make
            // room for the hint.
            if (next == Next::Camera)
                AddStepBackHint(*view.skipButton);
            view.object().Add<KeyboardController>().buttons = {{view.skipButton, 0}};
        });
}
