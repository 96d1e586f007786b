/*
 * Passes the taps on a game's control view to whoever subscribes.
 */
#pragma once

#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

class GameControlViewModel : public ViewModel {
public:
    AsyncMessageBroker<> onTapStopButton;
    AsyncMessageBroker<> onTapUnderlayButton; // anywhere else
};
