#pragma once

#include "games/pong/setup/VidirIrorPlayWithFriendsView.h"

class GroupOpacity;
class Label;
class TextField;
class TitleLoadingButton;

namespace VidirIror {

class CodeTiles;

// Takes a friend's code, from the keyboard or from keys on the screen, and goes to that room.
class VidirIrorPlayWithFriendsJoinView : public VidirIrorPlayWithFriendsView {
private:
    void Build() override;
    void AddKeypad();
    void OnPresented(const CancellationToken& presentation) override;

    void OnCodeChanged();
    bool RevalidateForm();
    void SetInputErrorVisibility(bool isVisible);
    void RefuseCode();
    void SetSubmittingForm(bool isSubmitting);
    Task<void> SubmitFormAsync(CancellationToken presentation);
    Task<InternalAction> JoinAsync(CancellationToken presentation);

    Ref<TextField> inputField_;
    Ref<CodeTiles> tiles_;
    Ref<GroupOpacity> keypad_;
    Ref<SceneObject> errorMessage_, waitingMessage_;
    Ref<TitleLoadingButton> submitButton_;
    bool isInitialOnEnable_ = true;
};

} // namespace VidirIror
