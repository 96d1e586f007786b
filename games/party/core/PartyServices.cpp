/*
 * Adds one object that outlives scene changes and carries the party's trackers and files. The
 * first scene to ask for it creates it, and later calls add nothing.
 */
#include "games/party/core/PartyServices.h"

#include "engine/core/World.h"
#include "engine/scene/SceneObject.h"
#include "games/party/analytics/PartyMetagameAnalyticsTracker.h"
#include "games/party/analytics/PartyMinigameAnalyticsTracker.h"
#include "media/files/PartyFileManager.h"

namespace Bomblin {

namespace {

class KeptThroughLoads : public Component {
protected:
    void OnCreated() override { World::Current().scenes.KeepThroughLoads(object()); }
};

} // namespace

void AddPartyServices(SceneObject& scene) {
    // The minigame tracker stands for the whole group, since it is added together with the others.
    if (PartyMinigameAnalyticsTracker::Instance())
        return;
    scene.Add("PartyServices", [](SceneObject& object) {
        object.Add<KeptThroughLoads>();
        object.Add<PartyMinigameAnalyticsTracker>();
        object.Add<PartyMetagameAnalyticsTracker>();
        object.Add<PartyFileManager>();
    });
}

} // namespace Bomblin
