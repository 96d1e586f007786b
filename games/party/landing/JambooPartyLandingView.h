/*
 * Turns taps on the landing screen into three broadcasts for a subscriber to answer, so the view
 * opens and closes nothing itself. A back press takes the same path as the round back button.
 */
#pragma once

#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"

#include <memory>

class ActivityBase;

namespace Bomblin::Landing {

// The party's first screen.
class JambooPartyLandingView : public View {
public:
    static Template<JambooPartyLandingView> StandardTemplate(std::shared_ptr<ActivityBase> party);

    AsyncMessageBroker<> onTapBack;
    AsyncMessageBroker<> onTapPlay;
    AsyncMessageBroker<> onTapWatchVideo;

    void TapBackButton() { onTapBack.Publish(); }
    void TapPlayButton() { onTapPlay.Publish(); }
    void TapWatchVideo() { onTapWatchVideo.Publish(); }

    bool OnBackPressed() override {
        TapBackButton();
        return false;
    }
};

} // namespace Bomblin::Landing
