#include "games/pong/simulation/kit/SphereBody.h"

namespace VidirIror {

// Semi-implicit Euler.
void SphereBody::Advance(Fixed seconds) {
    velocity = velocity + force / mass * seconds;
    position = position + velocity * seconds;
    force = {};
}

// The way that it has gone into the wall it has come back by now, so no speed lets it through.
bool SphereBody::BounceOff(const Plane& wall) {
    const Fixed depth = radius - wall.distance - Dot(position, wall.normal);
    if (depth <= 0)
        return false;
    position = position + wall.normal * (2 * depth);
    if (Dot(velocity, wall.normal) < 0)
        velocity = Reflected(velocity, wall.normal);
    return true;
}

Fixed3 Reflected(Fixed3 direction, Fixed3 normal) {
    return direction - normal * (2 * Dot(direction, normal));
}

Fixed2 FoldedOnce(Fixed2 point, Fixed2 half) {
    const auto fold = [](Fixed place, Fixed wall) {
        return Abs(place) > wall ? Sign(place) * 2 * wall - place : place;
    };
    return {fold(point.x, half.x), fold(point.y, half.y)};
}

} // namespace VidirIror
