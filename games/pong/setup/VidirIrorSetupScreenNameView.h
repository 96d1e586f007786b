/*
 * Declares a set-up step built around a text field, an error label and a submit button, which
 * reports its outcome as Next or Back on `actions`. The base class calls Build once, while the
 * object is still inactive, and OnPresented at each presentation, so what belongs to a single
 * showing has to be renewed there.
 */
#pragma once

#include "games/pong/network/VidirIrorPlayersConfig.h"
#include "games/pong/setup/VidirIrorSetupView.h"

class Label;
class ShapeImage;
class TextField;
class TitleLoadingButton;

namespace VidirIror {

// The name that the opponent sees.
class VidirIrorSetupScreenNameView : public VidirIrorSetupView {
public:
    enum class Action { Next, Back };

    AsyncMessageBroker<Action> actions;

private:
    void Build() override;
    void OnPresented(const CancellationToken& presentation) override;
    void OnBack() override;

    bool RevalidateForm();
    void SetInputErrorVisibility(bool isVisible);
    void SetSubmittingForm(bool isSubmitting);
    Task<void> SubmitFormAsync(CancellationToken presentation);
    Task<void> Save(std::string name);

    Ref<TextField> inputField_;
    Ref<ShapeImage> errorEdge_;
    Ref<Label> errorMessageField_;
    Ref<TitleLoadingButton> submitButton_;
    VidirIrorPlayerConfig localPlayerConfigOnEnable_;
};

} // namespace VidirIror
