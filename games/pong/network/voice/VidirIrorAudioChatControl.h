#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Button;

namespace VidirIror {

class VidirIrorGameStateBridge;

// Makes a button with a microphone on it the switch of the voice chat. It is seen among friends only, and
// needs the scene's bridge above it.
class VidirIrorAudioChatControl : public Component {
public:
    Ref<Button> button; // set by the scene; this component stands elsewhere, since it hides the button

    Task<void> Toggle();

protected:
    void OnStart() override;

private:
    void Redraw();

    Ref<VidirIrorGameStateBridge> bridge_;
};

} // namespace VidirIror
