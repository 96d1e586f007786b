/*
 * Turns a table of animals into the config that the scenes share. Each row becomes a template,
 * whose builder joins character, animator, toy, voice and collider when it is instantiated, and
 * the unlock rule and the name are stored beside it. An animal's place in the table is also its
 * index in the config, so reordering rows changes what a kept index means.
 */
#include "games/jump/skipnik/animals/Animals.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "gameframework/toys/Toy.h"
#include "games/jump/skipnik/animals/AnimalAnimator.h"

#include <memory>

namespace JumpRope {

constexpr float templateHeight = 2;

static JumpRopeCharacter& BuildAnimal(SceneObject& object, const JumpRopeCharacterSpec& animal) {
    JumpRopeCharacter& character = object.Add<JumpRopeCharacter>();
    character.id = animal.id;
    character.height = templateHeight;
    character.effect = animal.effect;
    character.SetYaw(180);
    character.animalAnimator = object.Add<AnimalAnimator>();
    character.animalAnimator->toy =
        AddToy(object, {.model = animal.id, .scale = templateHeight, .turn = 0, .pose = {}});
    character.voice = object.Add<AudioSource>();
    character.voice->SetClip(Sound(animal.voiceClip));
    character.voice->SetPitch(animal.voicePitch);
    object.Add<Collider3D>([](Collider3D& collider) {
        // At height 2 this is a radius of 0.8 and a height of 2.2, centred halfway up the animal.
        collider.shape = Shape3D::Capsule(0.4f * templateHeight, 1.1f * templateHeight);
        collider.offset = {0, templateHeight / 2, 0};
        collider.touchedLayers = 0;
    });
    return character;
}

ConfigRef MakeGameConfig() {
    using enum EnvironmentEffect;
    // The counts rise from row to row, and the animals without one come last.
    const JumpRopeCharacterSpec animals[] {
        {"cat", 0, "cat", 1, Dust},
        {"hen", 50, "hen", 1, Wind},
        {"pig", 150, "pig", 1, Dust},
        {"duck", 350, "duck", 1, Rain},
        {"sheep", 750, "sheep", 1, Wind},
        {"bunny", 1400, "boing", 1.3f, Leaves},
        {"cow", 2400, "bull", 1.25f, Dust},
        {"frog", 4000, "duck", 0.6f, Rain},
        {"fox", 6500, "cat", 1.4f, Leaves},
        {"panda", 10000, "sheep", 0.7f, Snow},
        {"alpaca", std::nullopt, "alpaca", 1, Snow},
        {"bull", std::nullopt, "bull", 1, Dust},
    };

    const auto config = std::make_shared<JumpRopeGameConfig>();
    for (const JumpRopeCharacterSpec& animal : animals) {
        // The row is copied into the builder, because the table is gone when this function
        // returns.
        const Template<JumpRopeCharacter> body(animal.id,
            [animal](SceneObject& object) -> JumpRopeCharacter& { return BuildAnimal(object, animal); });
        // An animal without a count gets 0 as well; the flag after it tells it from the cat, whose
        // 0 means open from the start.
        config->characters.push_back({animal.id, body, animal.unlockCount.value_or(0),
            animal.unlockCount.has_value(), Localized("skipnik_animal_" + animal.id)});
    }
    return config;
}

} // namespace JumpRope
