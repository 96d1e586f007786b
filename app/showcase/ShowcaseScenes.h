#pragma once

class Scenes;

void RegisterShowcaseScenes(Scenes& scenes);
