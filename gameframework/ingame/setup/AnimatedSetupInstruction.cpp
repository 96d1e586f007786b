/*
 * Shows a card with a game's title, its short rule, an animation and the seconds until it begins.
 * StandardTemplate lays out the empty card; OnStart fills it from the game, which has to be set by
 * then, and starts CountDown, which goes on in the background and renews the label.
 */
#include "gameframework/ingame/setup/AnimatedSetupInstruction.h"

#include "engine/async/Waits.h"
#include "engine/text/LocalizedString.h"
#include "engine/text/NumberText.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/setup/FillLinesEvenly.h"

Template<AnimatedSetupInstruction> AnimatedSetupInstruction::StandardTemplate() {
    return {"RuleCard", [](SceneObject& object) -> AnimatedSetupInstruction& {
                Stretched().ApplyTo(UIRectangle::On(object));
                AddPanel(object, {.color = Look::ink.WithAlpha(Look::panelOpacity), .cornerRadius = 0});
                AnimatedSetupInstruction& card = object.Add<AnimatedSetupInstruction>();
                card.animationContainer = AddGroup(object, {.place = Center({0, 150}, {300, 300})}).object();
                card.titleLabel = AddLabel(object, {.text = "", .size = 80, .place = Center({0, -45})});
                card.instructionLabel = AddLabel(object,
                    {.text = "", .size = 52, .color = Look::sun, .place = Center({0, -140}, {1150, 110})});
                // Rules differ in length, and a long one has to stay within 1150 by 110.
                card.instructionLabel->shrinksToFit = true;
                // At the foot are the keys of a drawn player.
                card.countdownLabel = AddLabel(object, {.text = "", .size = 32, .place = Center({0, 328})});
                return card;
            }};
}

void AnimatedSetupInstruction::OnStart() {
    titleLabel->Follow(game->title());
    instructionLabel->SetText(game->GetShortRuleText());
    // Works on the text in the label, so it has to come after SetText.
    FillLinesEvenly(*instructionLabel);
    // Without an animation the container just stays empty.
    if (game->setupAnimation)
        game->setupAnimation.Instantiate(*animationContainer);
    Forget(CountDown());
}

Task<void> AnimatedSetupInstruction::CountDown() {
    ShowCountdown();
    // The duration itself is counted down, so it holds the seconds left. From 3 the card shows 3,
    // 2 and 1 and stays there; it does not reach 0, and it does not close itself here. A duration
    // of 1 or less is shown as it is.
    while (animationDuration > 1) {
        co_await Delay(1);
        --animationDuration;
        ShowCountdown();
    }
}

void AnimatedSetupInstruction::ShowCountdown() const {
    countdownLabel->Follow(Localized("setup_game_will_start").With("0", ShortText(animationDuration)));
}
