/*
 * Builds the opponent's tag once and then only fills it in and fades it. AddTo makes the row, puts
 * the component on the row's own object and hands it the label, the sign and the opacity group, so
 * ShowHUD and HideHUD need nothing else. ShowHUD sets the contents before it starts the fade;
 * HideHUD only fades, so the last name stays on the label.
 */
#include "games/pong/match/VidirIrorOpponentConfigHUDManager.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"

namespace VidirIror {

static constexpr float fadeSeconds = 0.25f;

VidirIrorOpponentConfigHUDManager& VidirIrorOpponentConfigHUDManager::AddTo(SceneObject& screen) {
    LineLayout& tag = AddRow(screen,
        {.background = Look::magenta,
            .spacing = 16,
            .padding = {40, 16, 40, 16},
            .place = Center({0, -140}),
            .name = "Opponent"});
    auto& manager = tag.object().Add<VidirIrorOpponentConfigHUDManager>();
    manager.label_ = AddLabel(tag, {.text = "", .size = 40, .name = "Name"});
    manager.label_->style.marks = TextMarks::Shown;
    manager.audioIcon_ = AddSign(tag, {.sign = "microphone", .size = 44});
    manager.canvasGroup_ = tag.object().Add<GroupOpacity>();
    manager.canvasGroup_->alpha = 0;
    // The tag stays active in the scene at alpha 0, so it must not keep input from what lies
    // beneath.
    manager.canvasGroup_->blocksInput = false;
    return manager;
}

void VidirIrorOpponentConfigHUDManager::ShowHUD(
    const VidirIrorSetupConfig& setupConfig, const VidirIrorPlayerConfig& playerConfig) {
    label_->SetText(playerConfig.screenName);
    // Strangers get no sign at all; with friends it is there either way, and its picture tells
    // whether audio chat is on.
    audioIcon_->object().SetActive(setupConfig.isPlayWithFriends());
    audioIcon_->picture =
        Picture(playerConfig.isAudioChatEnabled ? "signs/microphone" : "signs/microphone-off");
    FadeTo(1);
}

void VidirIrorOpponentConfigHUDManager::FadeTo(float alpha) {
    Animate(PropertyOf(*canvasGroup_, &GroupOpacity::alpha), alpha,
        {.seconds = fadeSeconds, .easing = Easing::InOutQuadratic});
}

} // namespace VidirIror
