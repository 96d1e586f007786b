#pragma once

#include "engine/scene/Template.h"

class GameLandingView;
class ModDetailsView;
class ModSelectionView;

// How the screens look on which mods are chosen.
Template<GameLandingView> GameLandingTemplate();
Template<ModSelectionView> ModSelectionTemplate();
Template<ModDetailsView> ModDetailsTemplate();
