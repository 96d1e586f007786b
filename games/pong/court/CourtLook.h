#pragma once

#include "engine/ui/Look.h"

namespace VidirIror {

// How the court looks. Lengths are court units; pixels are those of a screen that is 1080 high.
namespace CourtLook {

constexpr float cameraDistance = 22.5f; // from the middle of the court
constexpr float fieldOfView = 50;
constexpr float focalLength = 1158; // pixels for one unit that is one unit away

constexpr Color water = Color::Hex(0x3DB2F2); // lines on the walls, and the ball's seam

constexpr Color OfPlayer(int player) { return player == 0 ? Look::sun : Look::magenta; }

// What is drawn over what. Paddles and ball share one order, and so go by their distance.
enum Order {
    stars = -60,
    walls = -50,
    figures = -40,
    farPaddle = -35,
    frames = -30,
    displays = -20,
    play = 0,
    effects = 10
};

} // namespace CourtLook

} // namespace VidirIror
