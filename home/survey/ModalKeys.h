#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

// Keeps the arrow keys and the back key from all other screens as long as its object is there: for an overlay
// that stands on no view stack.
class ModalKeys : public Component {
protected:
    void OnEnabled() override { SuspendOthers(); }
    void OnLateFrame() override { SuspendOthers(); } // views that have opened since
    void OnDisabled() override;

private:
    void SuspendOthers();

    std::vector<Ref<Component>> suspended_;
};
