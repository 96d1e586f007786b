#pragma once

namespace Rhythm {

// The haptic taps of buttons and carousels, for any screen of the application.
namespace VibrationManager {

void OnBackButtonClick();
void OnCloseButtonClick();
void OnStartButtonClick();
void OnStopButtonClick();
void OnButtonClick();
void OnItemScroll(); // another item has reached the middle of a carousel

} // namespace VibrationManager

} // namespace Rhythm
