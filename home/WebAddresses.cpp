/*
 * Keeps one set of addresses for the process, which callers of Current share by reference, and
 * hands an address to the desktop service of the current world.
 */
#include "home/WebAddresses.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/World.h"
#include "engine/device/Desktop.h"

static ProcessValue<WebAddresses> addresses;

WebAddresses& WebAddresses::Current() { return *addresses; }

void OpenAddress(const std::string& address) {
    World::Current().services.Get<Desktop>().OpenAddress(address);
}
