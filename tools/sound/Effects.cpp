#include "Effects.h"

#include "Mastering.h"

std::vector<Effect> InSteps(const std::string& name, const std::vector<int>& steps, double loudness,
    const std::function<void(Sketch&, int step)>& make) {
    std::vector<Effect> effects;
    for (const int step : steps)
        effects.push_back({name + "-" + std::to_string(step), loudness,
            [make, step](Sketch& sketch) { make(sketch, step); }});
    return effects;
}

std::vector<Effect> Joined(const std::vector<std::vector<Effect>>& groups) {
    std::vector<Effect> all;
    for (const auto& group : groups)
        all.insert(all.end(), group.begin(), group.end());
    return all;
}

std::map<std::string, std::vector<Effect>> AllEffects() {
    return {
        {"InterfaceEffects", InterfaceEffects()},
        {"GameEffects", GameEffects()},
        {"MoveEffects", MoveEffects()},
        {"ThingEffects", ThingEffects()},
        {"AnimalEffects", AnimalEffects()},
        {"DrillEffects", DrillEffects()},
        {"RhythmEffects", RhythmEffects()},
        {"PartyEffects", PartyEffects()},
        {"PongEffects", PongEffects()},
        {"JumpEffects", JumpEffects()},
    };
}

Stereo MakeEffect(const Effect& effect) {
    Sketch sketch(effect.name);
    effect.make(sketch);
    Stereo sound = sketch.Sound();
    const Ending ending = effect.loopSeconds > 0 ? Ending::Loops : Ending::Fades;
    RemoveRumble(sound);
    if (ending == Ending::Loops)
        WrapTail(sound, SamplesIn(effect.loopSeconds));
    sound.Scale(FromDecibels(effect.loudness - MeasureLoudness(sound).momentary));
    Limit(sound, -2.5, ending);
    if (ending == Ending::Fades)
        TrimEnd(sound);
    return sound;
}

int ScaleKey(int step) {
    constexpr int pentatonic[] = {0, 2, 4, 7, 9};
    return KeyNamed("c4") + 12 * (step / 5) + pentatonic[step % 5];
}
