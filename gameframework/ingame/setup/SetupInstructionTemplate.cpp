#include "engine/text/LocalizedString.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"

Template<SetupInstructionView> SetupInstructionView::StandardTemplate() {
    return ViewTemplate<SetupInstructionView>({.name = "SetupInstruction"}, [](SetupInstructionView& view) {
        constexpr glm::vec2 videoSize(1280, 720);
        AddCourtFloor(view);
        UIImage& video = AddPicture(view,
            {.fit = ImageFit::Cover,
                .cornerRadius = Look::thumbnailRadius,
                .place = TopCenter({0, Look::safeY}, videoSize),
                .name = "Video"});
        VideoPlayer& player = video.object().Add<VideoPlayer>();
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
                .place = BottomCenter({-300, Look::safeY}), // both together are in the middle
                .name = "Skip"});
        const Label& hint = AddLabel(*view.skipButton, // is shown with it, at its right
            {.text = Localized("setup_instruction_then_step_back"),
                .place = {.anchorMin = {1, 0.5f},
                    .anchorMax = {1, 0.5f},
                    .pivot = {0, 0.5f},
                    .position = {Look::gap * 2, 0}},
                .name = "Hint"});
        hint.object().Add<LayoutElement>().isIgnored = true;
        view.object().Add<KeyboardController>().buttons = {{view.skipButton, 0}};
    });
}
