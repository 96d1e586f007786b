#pragma once

#include "Sketch.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

struct Effect {
    std::string name;
    double loudness; // LUFS of its loudest 400 ms: -14 for what must stand out from the music, -28 for what
                     // is only felt
    std::function<void(Sketch&)> make;
    double loopSeconds = 0; // 0 for a sound that ends; otherwise what rings on past the loop joins its start
};

// Those steps or variants of one effect that are in use: name-1, name-3 and so on.
std::vector<Effect> InSteps(const std::string& name, const std::vector<int>& steps, double loudness,
    const std::function<void(Sketch&, int step)>& make);

std::vector<Effect> Joined(const std::vector<std::vector<Effect>>& groups);

// One function for each file of recipes/: first what many games use, then one for each family of games.
std::vector<Effect> InterfaceEffects();
std::vector<Effect> GameEffects();
std::vector<Effect> MoveEffects();
std::vector<Effect> ThingEffects();
std::vector<Effect> AnimalEffects();
std::vector<Effect> DrillEffects();
std::vector<Effect> RhythmEffects();
std::vector<Effect> PartyEffects();
std::vector<Effect> PongEffects();
std::vector<Effect> JumpEffects();

// All effects of the application, by the name of their file.
std::map<std::string, std::vector<Effect>> AllEffects();

// Makes an effect at its proper loudness, ready to be written.
Stereo MakeEffect(const Effect& effect);

// The scale that all effects sing on. It fits the keys of all music of the application. Step 0 is c4.
int ScaleKey(int step);
