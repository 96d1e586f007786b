#pragma once // not used by the application yet

#include "gameframework/kit/hud/LineCountdown.h"

// Lets the line on the same object grow from its first point, which is what a countdown does by itself.
using UpperPlus0Animation = LineCountdown;
