#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"

namespace Bomblin::Landing {

// Lies below all views of a match: the party's floor, or nothing where the camera's picture is to be seen.
// While the wheel waits, it lets keys and pointer spin it or leave the match.
class FirstToFiveRootView : public View {
public:
    // Set by the template
    Ref<SceneObject> floor;
    Ref<SceneObject> wheelControls;

    static Template<FirstToFiveRootView> StandardTemplate();

    AsyncMessageBroker<> onTapSpin;
    AsyncMessageBroker<> onTapClose;

    void ShowWheelControls(bool areShown) const;
    bool OnBackPressed() override;
};

} // namespace Bomblin::Landing
