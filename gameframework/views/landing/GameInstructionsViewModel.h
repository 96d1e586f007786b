/*
 * Holds the game to explain and carries the play and close taps of its view to whoever subscribes;
 * it fetches nothing itself.
 */
#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <memory>

class ActivityBase;

class GameInstructionsViewModel : public ViewModel {
public:
    explicit GameInstructionsViewModel(std::shared_ptr<ActivityBase> activity)
        : activityBase(std::move(activity)) {}

    ReactiveProperty<std::shared_ptr<ActivityBase>> activityBase;
    AsyncMessageBroker<> onTapPlay;
    AsyncMessageBroker<> onTapClose;
};
