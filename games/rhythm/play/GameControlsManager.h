#pragma once

#include "engine/async/Event.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/widgets/Button.h"

#include <memory>
#include <optional>

namespace Rhythm {

// The exit and retry buttons, which a tap anywhere or a key of the remote shows for a while.
class GameControlsManager : public Component {
public:
    // Set by the scene
    Ref<Button> exitButton;
    Ref<Button> retryButton;
    Ref<Button> activationBoard;
    Ref<GroupOpacity> autoHidingLayer;
    float autoHideTimeout = 5;
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> retryClickClip;

    Event<> ExitButtonClicked;
    Event<> RetryButtonClicked;

    void ShowLayerWithAnimation();
    void HideLayerWithAnimation();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void Reveal();

    std::optional<double> nextAutoHideTime_;
};

} // namespace Rhythm
