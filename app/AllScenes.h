#pragma once

class Scenes;

void RegisterAllScenes(Scenes& scenes);
