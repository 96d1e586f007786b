/*
 * Names the files of the party mode within the folders that all sessions share, and sets up the
 * shared manager when it is created itself.
 */
#include "media/files/PartyFileManager.h"

#include "foundation/configuration/GlobalConfig.h"
#include "media/files/SessionFileManager.h"

#include <fmt/format.h>

PartyFileManager::PartyFileManager() : SessionFiles(GlobalConfig::instance().parseEndpoint) {}

void PartyFileManager::OnCreated() {
    Singleton::OnCreated();
    // Does nothing if a session manager is there already, so the order in which the two are
    // created doesn't matter.
    SessionFileManager::Initialize(); // makes the folders, and clears up behind uploads for both
}

std::filesystem::path PartyFileManager::GetLocalSessionAdhocCapturePath(const std::string& sessionLocalId,
    Quality quality, Location location, int captureIndex, bool hasOverlays) {
    // Comes before the path is put together, so an id with a separator can't lead out of the
    // folder.
    ThrowUnlessSessionId(sessionLocalId);
    // The index has at least three digits: 4 becomes 004, and 1234 stays as it is.
    return GetLocalRootPath(location)
        / fmt::format("{}_{}_{:03}_{}_overlays.jpg", sessionLocalId, Description(quality), captureIndex,
            hasOverlays ? "include" : "exclude");
}

std::filesystem::path PartyFileManager::GetLocalJambooPartyCollageExportPath(const std::string& sessionId) {
    ThrowUnlessSessionId(sessionId);
    return GetLocalRootPath(Location::Temp) / (sessionId + "_collage_export.jpg");
}
