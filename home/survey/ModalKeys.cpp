/*
 * Switches off the components outside its own object that read keys, remembers them and switches
 * them on again when it is disabled. The search runs again at the end of each frame, so that
 * screens opened later are caught too.
 */
#include "home/survey/ModalKeys.h"

#include "engine/core/World.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewManager.h"

static bool ReadsKeys(const Component& component) {
    return dynamic_cast<const KeyboardController*>(&component)
        || dynamic_cast<const ArrowNavigation*>(&component) || dynamic_cast<const ViewManager*>(&component);
}

void ModalKeys::SuspendOthers() {
    for (const Ref<Component>& other : World::Current().scenes.root().FindAllInChildren<Component>()) {
        // Skipping what is already off keeps the repeated search from listing a component twice,
        // and keeps OnDisabled from switching on what something else had switched off.
        if (!other->IsEnabled() || !ReadsKeys(*other) || other->object().IsWithin(object()))
            continue;
        other->SetEnabled(false);
        suspended_.push_back(other);
    }
}

// A view that another one has covered meanwhile gets its keys back when that closes.
static bool IsOnCoveredView(const Component& component) {
    const Ref<View> view = component.object().Find<View>();
    const Ref<ViewManager> manager = view ? view->GetParentViewManager() : Ref<ViewManager>();
    return manager && !manager->viewStack.empty() && manager->topView() != view;
}

void ModalKeys::OnDisabled() {
    // A component may have been destroyed in the meantime, hence the test of the reference before
    // its use.
    for (const Ref<Component>& other : suspended_)
        if (other && !IsOnCoveredView(*other))
            other->SetEnabled(true);
    suspended_.clear();
}
