#pragma once

class Collider;

namespace Bomblin {

// A component that sees to its own end when its object meets a BoundaryDestructive.
class IDestructibleObject {
public:
    virtual ~IDestructibleObject() = default;
    virtual void OnCollideWithDestructiveBoundary(Collider& destructiveBoundary) = 0;
};

} // namespace Bomblin
