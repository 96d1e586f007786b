/*
 * Declares the tracker of a whole metagame and the values it collects for one. The tracker owns at
 * most one set of values, behind an interface that is just wide enough to end any kind of
 * metagame. What is special to a kind, such as its setup and rounds, is reached by asking
 * GetActiveTracker for the concrete class.
 */
#pragma once

#include "engine/storage/Json.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/common/Singleton.h"
#include "games/party/analytics/MetagameType.h"

#include <string>

namespace Bomblin {

class IPartyMetagameAnalyticsValues {
public:
    // Needed because the tracker deletes the values through a pointer to this interface.
    virtual ~IPartyMetagameAnalyticsValues() = default;
    virtual Json analyticsProperties() const = 0;
    virtual void SetMetagameExitAtGame(GameId gameId) = 0;
};

// Follows a metagame from its popup to its end.
class PartyMetagameAnalyticsTracker : public Singleton<PartyMetagameAnalyticsTracker> {
public:
    class FirstToFiveTrackingValues : public IPartyMetagameAnalyticsValues {
    public:
        explicit FirstToFiveTrackingValues(MetagameType type) : metagameType_(type) {}

        void SetSetupStarted() { setupStarted_ = true; }
        void SetSetupCompleted() { setupCompleted_ = true; }
        void SetRoundCompleted(int winningPlayerIndex); // an index that is no player's means a tie
        void SetMetagameExitAtGame(GameId gameId) override;
        Json analyticsProperties() const override;

    private:
        MetagameType metagameType_;
        bool setupStarted_ = false;
        bool setupCompleted_ = false;
        int player1RoundsWon_ = 0;
        int player2RoundsWon_ = 0;
        int totalRoundsPlayed_ = 0;
        std::string gameEndedOn_;
    };

    void TrackViewMetagame(MetagameType type) const;
    void TrackStartMetagame(MetagameType type);
    // Needs active values, and ends the metagame itself, so no TrackEndMetagameAndReset should
    // follow.
    void TrackQuitMetagame(GameId gameId); // during that minigame
    void TrackEndMetagameAndReset(const std::string& reason);

    // None unless a metagame of that kind is being followed.
    template <class T> T* GetActiveTracker() const {
        // The cast gives null both for no values and for those of another class. The tracker keeps
        // ownership, so the pointer must not be used after the metagame has ended or a new one has
        // started.
        return dynamic_cast<T*>(activeMetagameTrackingValues_.get());
    }

private:
    std::unique_ptr<IPartyMetagameAnalyticsValues> activeMetagameTrackingValues_;
};

} // namespace Bomblin
