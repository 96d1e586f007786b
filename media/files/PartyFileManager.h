#pragma once

#include "foundation/common/Singleton.h"
#include "media/files/SessionFiles.h"

// The files of the party mode: those of its sessions, which lie with all others, and some of its own.
class PartyFileManager : public Singleton<PartyFileManager>, public SessionFiles {
public:
    PartyFileManager();

    // A picture that is taken during a session, with or without what lies over the players.
    static std::filesystem::path GetLocalSessionAdhocCapturePath(const std::string& sessionLocalId,
        Quality quality, Location location, int captureIndex, bool hasOverlays);

    static std::filesystem::path GetLocalJambooPartyCollageExportPath(const std::string& sessionId);

    Task<void> ScanAndBeginPendingUploads() const { return ScanUploadDirectoryAndUpload(); }

protected:
    void OnCreated() override;
};
