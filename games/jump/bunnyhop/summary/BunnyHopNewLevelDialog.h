#pragma once

#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"

namespace BunnyHop {

// Tells players of an earlier version, once, that there are more levels.
class BunnyHopNewLevelDialog : public View {
public:
    static Template<BunnyHopNewLevelDialog> StandardTemplate();

    AsyncMessageBroker<> onTapGetStartedButton;

    void OnTapGetStartedButton() { onTapGetStartedButton.Publish(); }
};

} // namespace BunnyHop
