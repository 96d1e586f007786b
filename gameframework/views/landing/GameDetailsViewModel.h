/*
 * Holds what the landing view of one game displays as reactive properties, and the brokers through
 * which its taps and new high scores travel.
 */
#pragma once // not used by the application yet

#include "engine/async/ReactiveProperty.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <memory>
#include <string>

class ActivityBase;
class Session;

// What the landing view of a single game shows.
class GameDetailsViewModel : public ViewModel {
public:
    explicit GameDetailsViewModel(std::shared_ptr<ActivityBase> activity);

    ReactiveProperty<std::shared_ptr<ActivityBase>> activityBase;
    ReactiveProperty<std::string> highScoreString;
    ReactiveProperty<bool> isHighlightsButtonVisible;
    // Set when a high score is published and cleared by the view's OnEnabled, which then fetches
    // again; starts false because the constructor already fetches.
    bool updateOnEnable = false;

    AsyncMessageBroker<> onViewStart;
    AsyncMessageBroker<> onTapHelp;
    AsyncMessageBroker<> onTapPlay;
    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<> onTapHighlight;
    AsyncMessageBroker<std::shared_ptr<Session>> onHighScore;

    Task<void> FetchData();
};
