/*
 * Flips the native audio switch from a button and shows its state on the same button. The state
 * lives in NativeAudioManager, not here, so RefreshAll rereads it after a click.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/audio/NativeAudioManager.h"

namespace Rhythm {

class DevAudioPanelController : public Component {
public:
    Ref<Button> toggleNativeAudioButton; // set by the scene

    void RefreshAll() {
        toggleNativeAudioButton->label->SetText(
            NativeAudioManager::Current().enabled ? "Native Audio: yes" : "Native Audio: no");
    }

protected:
    void OnCreated() override {
        toggleNativeAudioButton->clicked.Subscribe(*this, [this] {
            bool& isEnabled = NativeAudioManager::Current().enabled;
            isEnabled = !isEnabled;
            RefreshAll();
        });
        // The label has to match the switch before the first click.
        RefreshAll();
    }
};

} // namespace Rhythm
