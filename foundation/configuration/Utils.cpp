/*
 * Holds the one description of the build that the header's queries read, and opens the store page
 * through the desktop service.
 */
#include "foundation/configuration/Utils.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/World.h"
#include "engine/device/Desktop.h"

static ProcessValue<Utils::Build> currentBuild;

Utils::Build& Utils::build() { return *currentBuild; }

void Utils::OpenAppStoreURL() { World::Current().services.Get<Desktop>().OpenAddress(GetAppStoreURL()); }
