#pragma once

class ARGameCore;
class SceneObject;

namespace LaserDodge {

class DodgeFlowTunnel;

// With its lines, particles and panels. It is active while the game is played, and seen in perspective.
DodgeFlowTunnel& AddTunnel(SceneObject& game, ARGameCore& core);

} // namespace LaserDodge
