/*
 * Builds a row of buttons from a table and keeps their colours in step with one reactive property.
 * A tap calls a method that sets the property, and the subscription made in OnStart recolours the
 * buttons, so a choice set by other code shows in the same way.
 */
#include "games/jump/bunnyhop/selection/BunnyHopControlSelectionView.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/widgets/Button.h"

namespace BunnyHop {

BunnyHopControlSelectionView& BunnyHopControlSelectionView::AddTo(ElementParent parent, const Place& place) {
    using enum BunnyHopControlType;
    using View = BunnyHopControlSelectionView;
    // A further way to steer needs a row here and a handler in the class with the same signature,
    // as the table holds pointers to members.
    static constexpr struct {
        BunnyHopControlType type;
        const char* label;
        void (View::*onTap)();
    } choices[] {{LeftHand, "bunny_hop_control_left_hand", &View::OnTapLeftHand},
        {RightHand, "bunny_hop_control_right_hand", &View::OnTapRightHand},
        {TwoHandsMidPoint, "bunny_hop_control_between_hands", &View::OnTapTwoHandsMidPoint},
        {TwoHandsSeparate, "bunny_hop_control_each_hand", &View::OnTapTwoHandsSeparate},
        {Belly, "bunny_hop_control_belly", &View::OnTapBelly}};

    auto& view = AddRow(parent, {.place = place, .name = "ControlSelection"}).object().Add<View>();
    for (const auto& choice : choices) {
        Button& button = AddButton(view,
            {.label = Localized(choice.label),
                .kind = ButtonKind::Plain,
                .isSmall = true,
                .onClick = [&view, onTap = choice.onTap] { (view.*onTap)(); }});
        view.buttons[choice.type] = button.object().Find<Graphic>();
    }
    return view;
}

void BunnyHopControlSelectionView::OnStart() {
    bunnyHopControlType.Subscribe(*this, [this](BunnyHopControlType chosen) {
        // Goes over all the buttons, so the one chosen before loses its highlight without being
        // remembered.
        for (const auto& [type, button] : buttons)
            button->color = type == chosen ? enabledColor : disabledColor;
    });
}

} // namespace BunnyHop
