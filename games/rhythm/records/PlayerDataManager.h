#pragma once

#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/records/AllPlayerData.h"

namespace Rhythm {

// Holds the player's records, and stores them whole.
class PlayerDataManager : public Singleton<PlayerDataManager> {
public:
    AllPlayerData allPlayerData;

    // Stored records that cannot be read are logged, and set aside before anything takes their place.
    void LoadPlayerData();
    void SavePlayerData();
    void ClearAllPlayerData(); // the stored ones; those in memory stay until the next load

private:
    void Store(const AllPlayerData& data);

    bool isStoredDataUnreadable_ = false;
};

} // namespace Rhythm
