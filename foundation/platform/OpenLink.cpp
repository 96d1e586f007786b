/*
 * Makes the label of its object take input and passes the address under a tap to the desktop
 * service.
 */
#include "foundation/platform/OpenLink.h"

#include "engine/core/World.h"
#include "engine/device/Desktop.h"
#include "engine/ui/Label.h"
#include "engine/ui/interaction/PointerTarget.h"

void OpenLink::OnCreated() {
    object().Find<Label>()->takesInput = true;
    object().Add<PointerTarget>().tapped.Subscribe(*this, [this](const PointerEvent& event) {
        const std::string address = object().Find<Label>()->LinkAt(event.pressPosition);
        // Empty when the tap hit no link.
        if (!address.empty())
            World::Current().services.Get<Desktop>().OpenAddress(address);
    });
}
