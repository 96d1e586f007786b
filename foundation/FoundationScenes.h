#pragma once

class Scenes;

void RegisterFoundationScenes(Scenes& scenes);
