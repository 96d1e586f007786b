#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/SetupInstructionType.h"
#include "foundation/ui/View.h"

class Button;
class Label;
class VideoPlayer;

// Shows, before a game, how to stand in front of the camera. Who has seen all of it once may skip it.
class SetupInstructionView : public View {
public:
    // Set by the template. All but the type may be missing.
    SetupInstructionType instructionType = SetupInstructionType::HalfBody;
    Ref<VideoPlayer> mediaPlayer;
    Ref<Label> instructionText;
    Ref<Button> skipButton; // its first click starts the game

    // What comes next. Only before the camera are players told to step back: menus need the keyboard.
    enum class Next { Camera, Menus };
    static Template<SetupInstructionView> StandardTemplate(Next next = Next::Camera);

    // Nobody is told the same thing twice in a row.
    static bool ShouldShowSetupInstructionView(SetupInstructionType type);

    bool OnBackPressed() override { return false; }

protected:
    void OnStart() override;

private:
    Task<void> TrackSkip(bool isFirstTime);
    void HandleFinishedVideo();
    void DoWithoutVideo();
    void UpdateSkipButton();
    void ShowSkipButton(bool isShown);
    void SetupInstructionTextAtVideoStart();
};
