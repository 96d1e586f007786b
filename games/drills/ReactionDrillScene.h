/*
 * Declares the function that fills a scene with the reaction drill.
 */
#pragma once

class SceneObject;

void BuildReactionDrillScene(SceneObject& scene);
