#pragma once

class SceneObject;

namespace Bomblin {

// What the whole party shares from its first scene on: its analytics trackers and its files.
void AddPartyServices(SceneObject& scene);

} // namespace Bomblin
