/*
 * Declares the landing page of online play, which turns taps and the way back into one stream of
 * Action values, so that whoever shows the view needs to listen in a single place.
 */
#pragma once

#include "games/pong/setup/VidirIrorSetupView.h"

class ElementParent;

namespace VidirIror {

// Whom to play online.
class VidirIrorPlayOnlineLandingView : public VidirIrorSetupView {
public:
    enum class Action {
        PlayWithFriendsInvite,
        PlayWithFriendsJoin,
        OnlineQuickMatch,
        SetupScreenNameScreen,
        Back
    };

    AsyncMessageBroker<Action> actions;

private:
    void Build() override;
    void OnPresented(const CancellationToken& presentation) override;
    void OnBack() override { actions.Publish(Action::Back); }

    Button& AddChoice(
        ElementParent row, const char* textKey, const char* figure, const Color& floor, Action action);

    // Set in Build and used in OnPresented, which therefore has to come later.
    Ref<Button> autoMatchButton_, profileButton_;
};

} // namespace VidirIror
