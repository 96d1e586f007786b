#pragma once

class Input;

// The window system's events, translated for the application. Everything that knows SDL's input is here.

void PostWindowEvents(Input& input);
void OpenGameControllers();
void ReportTypedText(bool isWanted); // on devices without a keyboard, one appears
