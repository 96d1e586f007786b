#pragma once

// Whether what takes too long by the real clock fails: a request, a silent camera. Tests lift these limits,
// so that they hold on a busy machine. Any thread may ask.
bool HasRealTimeLimits();
void SetRealTimeLimits(bool hasLimits);
