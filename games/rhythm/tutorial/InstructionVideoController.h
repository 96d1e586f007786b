#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/UIImage.h"
#include "engine/video/VideoPlayer.h"
#include "games/rhythm/app/AddressableAssetManager.h"

#include <memory>
#include <string>

namespace Rhythm {

// Shows a video over the whole screen before the set-up of a tutorial.
class InstructionVideoController : public Component {
public:
    // Set by the scene
    std::string instructionalVideoAddressablePath;
    Ref<VideoPlayer> instructionVideoPlayer;
    Ref<SceneObject> instructionVideoPlayerRoot;
    Ref<GroupOpacity> instructionVideoLayerCanvasGroup;
    Ref<UIImage> videoImage; // shows what the player plays; may be missing

    Event<> InstructionVideoWatched;
    Event<> InstructionVideoFailed; // it was found, but cannot be played

    Task<void> LoadInstructionVideo(); // fails if there is none
    void PresentInstructionVideo();
    Task<void> DismissInstructionVideo();

protected:
    void OnCreated() override;

private:
    std::shared_ptr<VideoClip> instructionVideoClip_;
};

} // namespace Rhythm
