/*
 * Lets a button switch the voice chat and shows on it whether the chat is on. A click changes only
 * the players' config, and the picture follows from the config's own event. Without a bridge among
 * the parents nothing is subscribed, and the button stays as the scene made it.
 */
#include "games/pong/network/voice/VidirIrorAudioChatControl.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/ui/ViewManager.h"
#include "games/pong/Alerts.h"
#include "games/pong/VidirIrorGameStateBridge.h"

namespace VidirIror {

void VidirIrorAudioChatControl::OnStart() {
    bridge_ = object().FindInParents<VidirIrorGameStateBridge>();
    if (!bridge_)
        return;
    // Toggle lasts until the request and a possible alert are over, and clicks in the meantime are
    // dropped, so no second request starts.
    button->clicked.Subscribe(*this, WhileBusy::Drop, [this] { return Toggle(); });
    bridge_->playersConfigManager->playersConfig().Subscribe(
        *this, [this](const VidirIrorPlayersConfig&) { Redraw(); });
    bridge_->setupConfig.Subscribe(*this, [this](const VidirIrorSetupConfig& config) {
        button->object().SetActive(config.supportsAudioChat());
    });
}

void VidirIrorAudioChatControl::Redraw() {
    const bool isOn = bridge_->playersConfigManager->isAudioChatEnabled();
    // The button may be hidden while the config changes, so the search takes in inactive objects.
    button->object().FindInChildren<UIImage>(Search::InactiveToo)->picture =
        Picture(isOn ? "signs/microphone" : "signs/microphone-off");
}

Task<void> VidirIrorAudioChatControl::Toggle() {
    const Ref<VidirIrorPlayersConfigManager> players = bridge_->playersConfigManager;
    if (players->isAudioChatEnabled()) {
        Analytics::TrackVidirIrorDisableChat();
        players->SetAudioChatEnabled(false);
        co_return;
    }
    Analytics::TrackVidirIrorEnableChat();
    // A refusal leads to the alert, if a view manager is found above; otherwise it passes in
    // silence.
    if (co_await players->RequestAudioChat()) {
        Analytics::TrackVidirIrorEnableChatSucceeded();
    } else if (const Ref<ViewManager> views = object().FindInParents<ViewManager>()) {
        co_await ShowAlert(views,
            NoticeAlert("vidir_iror_alert_no_audio_permission_title",
                "vidir_iror_alert_no_audio_permission_subtitle"));
    }
}

} // namespace VidirIror
