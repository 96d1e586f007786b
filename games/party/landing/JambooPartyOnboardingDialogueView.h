#pragma once

#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"

namespace Bomblin::Landing {

// Tells a first visitor that the party takes two.
class JambooPartyOnboardingDialogueView : public View {
public:
    static Template<JambooPartyOnboardingDialogueView> StandardTemplate();

    AsyncMessageBroker<> didTapConfirmButton;

    void TapConfirmButton() { didTapConfirmButton.Publish(); }
};

} // namespace Bomblin::Landing
