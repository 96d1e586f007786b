/*
 * Declares the one call that registers the framework's scenes.
 */
#pragma once

class Scenes;

void RegisterGameFrameworkScenes(Scenes& scenes);
