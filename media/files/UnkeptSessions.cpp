/*
 * Purges the files of each noted session by its local id; the list stays, so a later call covers
 * the same ids again.
 */
#include "media/files/UnkeptSessions.h"

#include "engine/core/World.h"
#include "media/files/SessionFileManager.h"

UnkeptSessions& UnkeptSessions::Current() { return World::Current().services.Get<UnkeptSessions>(); }

void UnkeptSessions::DeleteFiles() const {
    for (const std::string& localId : localIds_)
        SessionFileManager::PurgeSingleFile(localId);
}
