#include "engine/physics3d/Collider3D.h"

#include "engine/physics3d/Physics3D.h"

void Collider3D::OnEnabled() { Physics3D::Current().Add(*this); }
void Collider3D::OnDisabled() { Physics3D::Current().Remove(*this); }
