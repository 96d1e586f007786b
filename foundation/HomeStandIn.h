#pragma once

#include "foundation/ui/ViewManager.h"

// Until there is a home screen: a page with all messages, a choice of language, and a way to a further page
// above it.
class HomeStandIn : public ViewManager {
public:
    Task<void> OpenPage(Animated animated);

protected:
    void OnStart() override { Forget(OpenPage(Animated::No)); }
};

void BuildHomeStandIn(SceneObject& scene);
