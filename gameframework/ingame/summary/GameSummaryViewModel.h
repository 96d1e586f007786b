#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <memory>
#include <string>

class ActivityBase;
class Session;

// A game that has just ended.
class GameSummaryViewModel : public ViewModel {
public:
    // The paths may be filled in when the files are there.
    GameSummaryViewModel(std::shared_ptr<ActivityBase> activity, std::shared_ptr<Session> endedSession,
        std::string videoPath = "", std::string thumbnailPath = "", float previousHighScore = 0);

    ReactiveProperty<std::shared_ptr<ActivityBase>> game;
    ReactiveProperty<std::shared_ptr<Session>> session;
    ReactiveProperty<std::string> sessionVideoPath;
    ReactiveProperty<std::string> sessionThumbnailPath;
    ReactiveProperty<bool> isHighScore;
    ReactiveProperty<bool> showPrivacyTooltip; // until the player has seen it once

    AsyncMessageBroker<> onTapCloseButton;
    AsyncMessageBroker<> onTapReplayButton;
    AsyncMessageBroker<> onTapThumbnail;
    AsyncMessageBroker<> onTapShareVideoButton;
};
