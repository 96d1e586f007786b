#pragma once

namespace SettingsUtils {

// Where the player can give back a permission that was refused.
void OpenSettingsApp();

} // namespace SettingsUtils
