#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

class GameTile;

// What happens on the home screen. The game of a tile that is tapped is downloaded first if need be; then its
// tile should be entered.
class HomeViewModel : public ViewModel {
public:
    explicit HomeViewModel(int scrollViewSpacing);

    ReactiveProperty<int> testScrollViewSpacing; // between tiles

    AsyncMessageBroker<> onTapSettings;
    AsyncMessageBroker<Ref<GameTile>> onTapActivityTile;
    AsyncMessageBroker<Ref<GameTile>> shouldEnterActivityDetail;
    AsyncMessageBroker<Ref<GameTile>> onNotEnoughSpaceToDownload;
    AsyncMessageBroker<Ref<GameTile>> onTapDeleteActivityCache;

private:
    Task<void> HandleTap(Ref<GameTile> tile);
    Task<void> DownloadAndEnter(Ref<GameTile> tile);
};
