#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <string>

// Its values are stored and reported whenever they are set, and once at the beginning.
class SettingsViewModel : public ViewModel {
public:
    SettingsViewModel();

    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<> onTapWatchVideo;
    AsyncMessageBroker<> onTapTVHelp;

    ReactiveProperty<bool> saveVideo;
    ReactiveProperty<std::string> selectedLocale;
};
