/*
 * Paints a button in the colours and with the icon and text that a game defines. On attaches the
 * component to an existing button and looks up its parts; the update methods then write the game's
 * values into these parts, so they need them to be set.
 */
#include "gameframework/views/PlayButtonLarge.h"

#include "engine/ui/Elements.h"
#include "foundation/catalogue/ActivityBase.h"

static constexpr float disabledAlpha = 0.2f;

PlayButtonLarge& PlayButtonLarge::On(Button& button) {
    PlayButtonLarge& added = button.object().Add<PlayButtonLarge>();
    added.background = button.object().Find<ShapeImage>();
    added.text = button.label;
    added.icon = button.object().FindInChildren<UIImage>();
    return added;
}

void PlayButtonLarge::UpdateButtonStyle(const ActivityBase& game, bool updateSprite, bool updateText) {
    // Assigning a whole colour replaces its alpha as well, so the dimming to 0.2 for a disabled
    // game has to come after this.
    background->color = game.playButtonColor;
    text->color = icon->color = game.playButtonTextColor;
    if (updateSprite) {
        icon->picture = game.playButtonIcon;
        icon->object().SetActive(bool(game.playButtonIcon));
        if (game.isDisabled)
            icon->color.alpha = disabledAlpha;
    }
    if (updateText) {
        text->Follow(GetPlayButtonText(game));
        if (game.isDisabled)
            text->color.alpha = disabledAlpha;
    }
    if (const Ref<Button> button = object().Find<Button>(); button && game.isDisabled)
        button->isInteractable = false;
}

void PlayButtonLarge::UpdateReplayButtonStyle(const ActivityBase& game) {
    UpdateButtonStyle(game, false, false);
}

TextSource PlayButtonLarge::GetPlayButtonText(const ActivityBase& game) {
    // A localized text wins; the plain one is the fallback.
    if (game.playButtonLocalizedText.IsEmpty())
        return game.playButtonText;
    return game.playButtonLocalizedText;
}
