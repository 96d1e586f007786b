/*
 * Loads, shows and fades out an instruction video, and passes the player's end or failure on as
 * its own events. LoadInstructionVideo has to finish before PresentInstructionVideo, which uses
 * the loaded clip without a check.
 */
#include "games/rhythm/tutorial/InstructionVideoController.h"

#include "engine/async/Task.h"
#include "games/rhythm/app/AddressableAssetManager.h"
#include "games/rhythm/ui/AnimationUtils.h"

#include <stdexcept>
#include <string>

namespace Rhythm {

void InstructionVideoController::OnCreated() {
    instructionVideoPlayer->finished.Subscribe(*this, [this] { InstructionVideoWatched.Raise(); });
    // The player's error text is dropped here; listeners learn only that playing failed.
    instructionVideoPlayer->failed.Subscribe(
        *this, [this](const std::string&) { InstructionVideoFailed.Raise(); });
}

Task<void> InstructionVideoController::LoadInstructionVideo() {
    instructionVideoClip_ =
        co_await AddressableAssetManager::Instance()->GetInstructionVideo(instructionalVideoAddressablePath);
    if (!instructionVideoClip_)
        throw std::runtime_error("The instruction video has no address");
}

void InstructionVideoController::PresentInstructionVideo() {
    instructionVideoPlayerRoot->SetActive(true);
    if (videoImage)
        videoImage->picture = instructionVideoPlayer->texture();
    instructionVideoPlayer->Open(instructionVideoClip_->file);
}

Task<void> InstructionVideoController::DismissInstructionVideo() {
    // The root is switched off only after the fade has been awaited, or the layer would vanish at
    // once.
    co_await AnimationUtils::Fade(
        *instructionVideoLayerCanvasGroup, 0, AnimationUtils::defaultFastAnimationDuration);
    instructionVideoPlayerRoot->SetActive(false);
}

} // namespace Rhythm
