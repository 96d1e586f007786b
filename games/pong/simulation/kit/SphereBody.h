#pragma once

#include "games/pong/simulation/kit/FixedVector.h"

namespace VidirIror {

// Everything behind it is solid: the points p with Dot(p, normal) < -distance.
struct Plane {
    Fixed3 normal;
    Fixed distance; // from the origin
};

// All the physics that the game needs: a sphere without gravity, which walls throw back fully and without
// friction.
struct SphereBody {
    Fixed3 position;
    Fixed3 velocity;
    Fixed3 angularVelocity;
    Fixed3 force; // gathered for the next step
    Fixed radius;
    Fixed mass = 1;
    Fixed inertia;

    void Advance(Fixed seconds);
    bool BounceOff(const Plane& wall); // true if it touched

    Fixed KineticEnergy() const { return mass * SquaredLength(velocity) / 2; }
    Fixed RotationalEnergy() const { return inertia * SquaredLength(angularVelocity) / 2; }
};

Fixed3 Reflected(Fixed3 direction, Fixed3 normal);

// Where a point beyond the walls at plus and minus `half` is after one bounce in each direction.
Fixed2 FoldedOnce(Fixed2 point, Fixed2 half);

} // namespace VidirIror
