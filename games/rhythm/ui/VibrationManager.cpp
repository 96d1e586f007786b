/*
 * Gives each menu action its haptic: back, close, start and stop share a medium impact, while
 * other buttons and scrolling get a rigid one. The device is asked for anew at each call, so
 * nothing is kept here.
 */
#include "games/rhythm/ui/VibrationManager.h"

#include "engine/device/Haptics.h"

namespace Rhythm {

namespace VibrationManager {

void OnBackButtonClick() { Haptics::Current().Play(HapticKind::MediumImpact); }
void OnCloseButtonClick() { Haptics::Current().Play(HapticKind::MediumImpact); }
void OnStartButtonClick() { Haptics::Current().Play(HapticKind::MediumImpact); }
void OnStopButtonClick() { Haptics::Current().Play(HapticKind::MediumImpact); }
void OnButtonClick() { Haptics::Current().Play(HapticKind::RigidImpact); }
void OnItemScroll() { Haptics::Current().Play(HapticKind::RigidImpact); }

} // namespace VibrationManager

} // namespace Rhythm
