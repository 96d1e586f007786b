/*
 * Ties toggle and value together both ways; the way back is silent, so that no change goes round
 * in circles.
 */
#include "foundation/ui/widgets/Switch.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Toggle.h"

void Switch::OnCreated() {
    const Ref<Toggle> toggle = object().Find<Toggle>();
    toggle->changed.Subscribe(*this, [this](bool isOn) { value.Set(isOn); });
    value.Subscribe(*this, [toggle](bool isOn) { toggle->SetSilently(isOn); });
}
