#pragma once

class Pose;

// How far from a usual webcam an adult stands who looks as large as this player, in metres; 0 if too little
// of the body is seen. What hands can reach in the picture depends on nothing else: to a game, a child is an
// adult who stands farther away.
float ApparentDistance(const Pose& pose, float frameHeight);
