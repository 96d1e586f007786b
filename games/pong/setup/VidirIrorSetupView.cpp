/*
 * Holds the plumbing that the set-up steps share. AddTo in the header has Prepare run once for a
 * new view, which ends in the derived Build. After that, Present starts a new lifetime and hands
 * it to OnPresented, and Dismiss ends it. The accessors at the end go through `setupManager`, so
 * they need Prepare to have set it.
 */
#include "games/pong/setup/VidirIrorSetupView.h"

#include "engine/ui/Elements.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "foundation/configuration/Utils.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

SceneObject& VidirIrorSetupView::ObjectOf(VidirIrorSetupManager& manager) { return manager.object(); }

void VidirIrorSetupView::Prepare(VidirIrorSetupManager& manager) {
    setupManager = manager;
    destroyWhenClosed = false;
    object().SetActive(false);
    object().Add<WholeScreenScaler>([](WholeScreenScaler& scaler) { scaler.portrait = scaler.landscape; });
    object().Add<ArrowNavigation>();
    // Last, so that a derived Build finds the manager and its configuration within reach.
    Build();
}

void VidirIrorSetupView::Present() {
    // A new lifetime for each showing: the one before may have been ended by Dismiss, and its
    // token would be no use to OnPresented.
    presentation_ = Lifetime();
    OnPresented(presentation_);
}

bool VidirIrorSetupView::OnBackPressed() {
    OnBack();
    return false;
}

Button& VidirIrorSetupView::AddBackButton(const char* sign) {
    return AddRoundButton(*this,
        {.icon = sign,
            .kind = ButtonKind::Plain,
            .place = TopLeft({Look::safeX, Look::safeY}),
            .onClick = [this] { OnBack(); }});
}

// The keys are taken by value, so the coroutine owns them for as many frames as it waits.
Task<Key> VidirIrorSetupView::NextDevelopmentKey(std::vector<Key> keys, CancellationToken) {
    while (true) {
        co_await NextFrame();
        // Looks in the order of the list, so the earlier key wins if two go down in the same
        // frame.
        const auto pressed = std::ranges::find_if(keys, [](Key key) { return WentDown(key); });
        if (pressed != keys.end() && !Utils::isProduction())
            co_return *pressed;
    }
}

const VidirIrorSetupConfig& VidirIrorSetupView::setupConfig() const { return setupManager->setupConfig(); }

PhotonConnectionManager& VidirIrorSetupView::connectionManager() const {
    return *setupManager->connectionManager;
}

VidirIrorPlayersConfigManager& VidirIrorSetupView::playersConfigManager() const {
    return *setupManager->bridge->playersConfigManager;
}

} // namespace VidirIror
