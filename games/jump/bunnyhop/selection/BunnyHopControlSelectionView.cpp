#include "games/jump/bunnyhop/selection/BunnyHopControlSelectionView.h"

#include "engine/text/LocalizedString.h"
#include "engine/ui/widgets/Button.h"

namespace BunnyHop {

BunnyHopControlSelectionView& BunnyHopControlSelectionView::AddTo(ElementParent parent, const Place& place) {
    using enum BunnyHopControlType;
    static constexpr std::pair<BunnyHopControlType, const char*> choices[] {
        {LeftHand, "bunny_hop_control_left_hand"}, {RightHand, "bunny_hop_control_right_hand"},
        {TwoHandsMidPoint, "bunny_hop_control_between_hands"},
        {TwoHandsSeparate, "bunny_hop_control_each_hand"}, {Belly, "bunny_hop_control_belly"}};

    auto& view = AddRow(parent, {.place = place, .name = "ControlSelection"})
                     .object()
                     .Add<BunnyHopControlSelectionView>();
    for (const auto& choice : choices) {
        Button& button = AddButton(view,
            {.label = Localized(choice.second),
                .kind = ButtonKind::Plain,
                .isSmall = true,
                .onClick = [&view, type = choice.first] { view.bunnyHopControlType.Set(type); }});
        view.buttons[choice.first] = button.object().Find<Graphic>();
    }
    return view;
}

void BunnyHopControlSelectionView::OnStart() {
    bunnyHopControlType.Subscribe(*this, [this](BunnyHopControlType chosen) {
        for (const auto& [type, button] : buttons)
            button->color = type == chosen ? enabledColor : disabledColor;
    });
}

} // namespace BunnyHop
