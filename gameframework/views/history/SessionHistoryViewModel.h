#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/core/DateTime.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class ActivityBase;
class GameTile;
struct IGameSessionTileInfo;

// The sessions of a tile's games that have a video, and the best one.
class SessionHistoryViewModel : public ViewModel {
public:
    // A row of the history, as the backend knows it. Not the session that is being played.
    struct Session {
        Session(std::shared_ptr<ActivityBase> activity, const IGameSessionTileInfo& info, bool isBest);

        // 1 if this one scored more than the other, -1 if less, 0 if they are equal or the other has no
        // score.
        int CompareScore(const IGameSessionTileInfo& other) const;

        const std::shared_ptr<ActivityBase> activityBase;
        const std::string objectId;
        const std::string localId;
        const std::optional<DateTime> startAt;
        const double score;
        const double battleLeftScore;
        const double battleRightScore;
        const bool isPersonalBest;
        const bool hasVideo;
    };
    using SessionRef = std::shared_ptr<const Session>;

    explicit SessionHistoryViewModel(Ref<const GameTile> tile);

    ReactiveProperty<Ref<const GameTile>> gameTile;
    ReactiveProperty<SessionRef> bestSession;
    ReactiveProperty<std::vector<SessionRef>> highlightSessions; // newest first
    ReactiveProperty<bool> isLoadingList;

    AsyncMessageBroker<> onTapBack;
    AsyncMessageBroker<> onViewStart;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>, SessionRef> onTapTile;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>, SessionRef> onTapDateText;

    Task<void> FetchData();
    void Remove(const Session& session); // its video was deleted
};
