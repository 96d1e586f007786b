#pragma once

class SceneObject;

// Each brings its own camera.
void AddToysPage(SceneObject& scene);  // every toy, as the interface shows them
void AddSpacePage(SceneObject& scene); // perspective: toys, a trigger, picking by ray, glowing particles
void AddTileMapPage(
    SceneObject& scene); // tiles that a tap clears, a ball, a weld, a scroll bar, the file dialog
