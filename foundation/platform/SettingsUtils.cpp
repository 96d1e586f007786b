/*
 * Passes the request on to the current world's Desktop service.
 */
#include "foundation/platform/SettingsUtils.h"

#include "engine/core/World.h"
#include "engine/device/Desktop.h"

void SettingsUtils::OpenSettingsApp() { World::Current().services.Get<Desktop>().OpenSettings(); }
