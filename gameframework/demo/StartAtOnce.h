#pragma once

class ARGameCore;

// For a demo scene, which has no set-up screens: play begins with the camera's first picture.
void StartAtOnce(ARGameCore& core);
