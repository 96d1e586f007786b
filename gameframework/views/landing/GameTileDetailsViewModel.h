#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

class ActivityBase;
struct GameFlexiblePlayerNumberSelectorViewModel;
class GameTile;
class Session;

// What the landing view of a game shows: the tile, and what the backend knows of its player.
class GameTileDetailsViewModel : public ViewModel {
public:
    enum class NotifyMePressedAction {
        ShowNativePushPermissionAlert,
        ShowSettingsRedirectAlert,
        ShowCollectEmailAlert,
        ShowAllSetAlert,
    };

    explicit GameTileDetailsViewModel(Ref<const GameTile> tile);

    ReactiveProperty<Ref<const GameTile>> gameTile;
    ReactiveProperty<std::string> highScoreString;                         // empty as long as there is none
    ReactiveProperty<std::map<std::string, double>> highScoreStringByGame; // by GameIdMethods::StringValue
    ReactiveProperty<bool> isHighlightsButtonVisible;
    ReactiveProperty<NotifyMePressedAction> notifyMePressedAction;
    bool updateOnEnable = false; // there is a new best score: ask again when the view is seen again

    AsyncMessageBroker<> onViewStart;
    AsyncMessageBroker<> onTapHelp;
    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<> onTapHighlight;
    AsyncMessageBroker<> onTapModSelection;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onTapPlay;
    AsyncMessageBroker<std::shared_ptr<ActivityBase>> onPlayLongPressed;
    AsyncMessageBroker<std::shared_ptr<Session>> onHighScore;
    AsyncMessageBroker<NotifyMePressedAction> onNotifyMePressed;

    // Asks the backend for the best scores and for sessions with videos. If that fails, all stays as it is.
    Task<void> FetchData();

    static NotifyMePressedAction GetNotifyMePressedAction();
    static bool IsEmailCollected();

    // For a tile that lets its players choose how many they are; else none. The choice is remembered.
    std::shared_ptr<GameFlexiblePlayerNumberSelectorViewModel> GetFlexiblePlayerNumberSelectorViewModel(
        const CancellationToken& cancellation);
};

namespace NotifyMePressedActionExtensions {

std::string_view AnalyticsString(GameTileDetailsViewModel::NotifyMePressedAction action);

} // namespace NotifyMePressedActionExtensions
