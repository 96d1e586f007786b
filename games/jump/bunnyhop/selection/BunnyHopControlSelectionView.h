/*
 * Holds the chosen way to steer as a reactive property, which the tap handlers write and other
 * code can set or subscribe to. The buttons keep no choice of their own; their colours follow from
 * the property.
 */
#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "games/jump/bunnyhop/character/BunnyHopControlType.h"

#include <map>

namespace BunnyHop {

// A button for each way to steer; the chosen one stands out.
class BunnyHopControlSelectionView : public Component {
public:
    // Puts the view on the row's own object and fills the map of buttons before it returns, so
    // OnStart finds them there.
    static BunnyHopControlSelectionView& AddTo(ElementParent parent, const Place& place);

    // Set by the template
    std::map<BunnyHopControlType, Ref<Graphic>> buttons;
    Color enabledColor = Look::sun;
    Color disabledColor = white;

    // Belly counts as chosen until a tap or other code sets something else.
    ReactiveProperty<BunnyHopControlType> bunnyHopControlType {BunnyHopControlType::Belly};

    void OnTapLeftHand() { bunnyHopControlType.Set(BunnyHopControlType::LeftHand); }
    void OnTapRightHand() { bunnyHopControlType.Set(BunnyHopControlType::RightHand); }
    void OnTapTwoHandsMidPoint() { bunnyHopControlType.Set(BunnyHopControlType::TwoHandsMidPoint); }
    void OnTapTwoHandsSeparate() { bunnyHopControlType.Set(BunnyHopControlType::TwoHandsSeparate); }
    void OnTapBelly() { bunnyHopControlType.Set(BunnyHopControlType::Belly); }

protected:
    void OnStart() override;
};

} // namespace BunnyHop
