#pragma once

#include "foundation/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

class GameControlViewModel : public ViewModel {
public:
    AsyncMessageBroker<> onTapStopButton;
    AsyncMessageBroker<> onTapUnderlayButton; // anywhere else
};
