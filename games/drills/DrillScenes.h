/*
 * Declares the call that makes the drill scenes known by name.
 */
#pragma once

class Scenes;

void RegisterDrillScenes(Scenes& scenes);
