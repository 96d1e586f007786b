/*
 * Declares the one call that adds the pose scenes to a registry.
 */
#pragma once

class Scenes;

void RegisterPoseScenes(Scenes& scenes);
