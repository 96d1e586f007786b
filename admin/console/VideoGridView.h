#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <vector>

class ElementParent;
class SessionVideoView;
class SessionVideoViewModel;

// Plays the videos of some sessions side by side, without sound. It is as high as its players.
class VideoGridView : public Component {
public:
    using Video = std::shared_ptr<SessionVideoViewModel>;

    static VideoGridView& AddTo(ElementParent parent, int playerCount, float playerWidth);

    ReactiveProperty<std::vector<Video>>
        sessionVideoViewModels;                           // those beyond the number of players are left out
    std::vector<Ref<SessionVideoView>> sessionVideoViews; // one for each that is shown

    AsyncMessageBroker<Video> onTapShareVideo;
    AsyncMessageBroker<Video> onTapDownloadVideo;

    void Reset() { sessionVideoViewModels.Set({}); }

protected:
    void OnCreated() override;

private:
    void Show(const std::vector<Video>& videos);
    void AddPlayer(const SessionVideoViewModel& video);

    int playerCount_ = 1;
};
