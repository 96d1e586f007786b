/*
 * Both components choose their picture once, at the start; the second takes androidSprite without
 * asking for the system.
 */
#include "foundation/ui/widgets/PlatformAwareImage.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIImage.h"
#include "foundation/configuration/Utils.h"

void PlatformAwareImage::OnStart() {
    object().Find<UIImage>()->picture = Utils::isAndroid() ? androidSprite : iosSprite;
}

void PlatformImageSelector::OnStart() { object().Find<UIImage>()->picture = androidSprite; }
