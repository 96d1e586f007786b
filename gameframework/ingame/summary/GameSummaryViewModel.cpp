/*
 * Builds the model of an ended game and decides whether its score is a record.
 */
#include "gameframework/ingame/summary/GameSummaryViewModel.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/settings/PlayerPrefsStore.h"

// isHighScore reads the members, since the parameters have already been moved from; game and
// session must not be null. Equalling the previous best is no record.
GameSummaryViewModel::GameSummaryViewModel(std::shared_ptr<ActivityBase> activity,
    std::shared_ptr<Session> endedSession, std::string videoPath, std::string thumbnailPath,
    float previousHighScore)
    : game(std::move(activity)),
      session(std::move(endedSession)),
      sessionVideoPath(std::move(videoPath)),
      sessionThumbnailPath(std::move(thumbnailPath)),
      isHighScore(game.value()->showBestRecord && session.value()->score > previousHighScore),
      showPrivacyTooltip(!PlayerPrefsStore::hasShownSaveVideoTooltip.value()) {}
