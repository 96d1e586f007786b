#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"
#include "media/recording/SceneRecorder.h"

#include <memory>
#include <optional>
#include <string>

class ActivityBase;

// The video of one session: where it is, and how it is deleted.
class SessionVideoViewModel : public ViewModel {
public:
    // With an address, the video is played from there; without one it is looked for by the session's id.
    SessionVideoViewModel(
        std::string url, std::string localId, std::shared_ptr<ActivityBase> activity, bool isBest);
    SessionVideoViewModel(std::string localId, std::shared_ptr<ActivityBase> activity, bool isBest);
    SessionVideoViewModel(std::string url, std::string localId);
    explicit SessionVideoViewModel(std::string localId);

    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<> onConfirmDeleteVideo;
    AsyncMessageBroker<> onTapShareVideo;
    AsyncMessageBroker<> onTapDownloadVideo;
    ReactiveProperty<bool> showShareVideoButton;
    ReactiveProperty<bool> showDownloadButton;

    const std::string videoUrl;
    const std::string sessionLocalId;
    const std::shared_ptr<ActivityBase> game; // may be missing
    const bool isPersonalBest;
    static constexpr SceneRecorder::Quality videoQuality = SceneRecorder::Quality::p720;

    std::optional<Task<void>> videoDeleteTask; // both, from the moment that the player has confirmed it

    Task<std::optional<std::string>> GetVideoUrl();
    Task<void> DeleteLocalVideo() const; // these go on when the player has left the screen
    Task<void> DeleteRemoteVideoAsync() const;
};
