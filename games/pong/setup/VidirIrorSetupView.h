#pragma once

#include "engine/input/Keys.h"
#include "foundation/ui/View.h"
#include "foundation/ui/ViewTemplate.h"

class Button;

namespace VidirIror {

class PhotonConnectionManager;
class VidirIrorPlayersConfigManager;
class VidirIrorSetupManager;
struct VidirIrorSetupConfig;

// A step of the set-up. It stays in the scene, is presented any number of times, and each time publishes its
// outcome on `actions`, of which the first counts. It never closes by itself.
class VidirIrorSetupView : public View {
public:
    Ref<VidirIrorSetupManager> setupManager;

    // Inactive, below its manager. A derived view lays itself out in `Build`, on 1920 x 1080 at least.
    template <class Derived> static Derived& AddTo(VidirIrorSetupManager& manager, const char* name) {
        return ViewTemplate<Derived>({.name = name}, [&](Derived& view) {
            view.Prepare(manager);
        }).Instantiate(ObjectOf(manager));
    }

    void Present();
    void Dismiss() { presentation_.End(); }

    bool OnBackPressed() final;

protected:
    virtual void Build() = 0;
    virtual void OnPresented(const CancellationToken& presentation) = 0;
    virtual void OnBack() {}

    Button& AddBackButton(const char* sign = "back");

    // For makers, who try the flow without a second player. Never ends in a production build.
    Task<Key> NextDevelopmentKey(std::vector<Key> keys, CancellationToken token);

    const VidirIrorSetupConfig& setupConfig() const;
    PhotonConnectionManager& connectionManager() const;
    VidirIrorPlayersConfigManager& playersConfigManager() const;

private:
    static SceneObject& ObjectOf(VidirIrorSetupManager& manager);
    void Prepare(VidirIrorSetupManager& manager);

    Lifetime presentation_;
};

} // namespace VidirIror
