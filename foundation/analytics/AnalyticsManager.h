#pragma once

#include "foundation/services/EngagementMessages.h"
#include "foundation/services/ProductAnalytics.h"

namespace PlayerPrefsStore {
struct Flag;
}

// Tells the developers how the application is used: each event goes to a service for product analytics and to
// one for messages to players, some milestones to the one that knows which link brought the player.
//
// Each event has an operation of its own, in the headers beside this one:
//
//     Analytics::VisitGameInstructions(*activity);
//
// All for the main thread.
class AnalyticsManager {
public:
    static AnalyticsManager& shared();

    AnalyticsManager();

    void TrackEvent(const std::string& eventName, const Json& values = nullptr);
    void TrackBranchEvent(const std::string& eventName, const Json& properties = nullptr);
    void TrackBranchEventOnce(const std::string& eventName, const PlayerPrefsStore::Flag& wasSent);

    // --- Who plays. Users are told apart by their ids at the backend.

    void CreateAccount(const std::string& userId);
    void LogIn(const std::string& userId);
    void UserChange(const std::string& userId);
    void UpdateUserIdentity(const std::string& userId);
    void Logout();

    // --- What is known of the user

    void SetUserProperties(const Json& values);
    void SetUserPropertiesOnce(const Json& values); // what is set already stays
    void SetUserPropertiesForProcessorType();
    void SetUserPropertiesForChinaAPKBuild();
    void SetUserPropertiesForAppInChinaAPKBuild();
    void SetUserPropertyForJambooPartyAccess(bool canAccess);
    void SetEmail(const std::string& email);

private:
    void Mirror(const Json& userProperties);

    ProductAnalytics product_;
    EngagementMessages messages_;
};
