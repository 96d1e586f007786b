/*
 * Holds the looks of the flyers in one table, which the functions of CharacterExtension read
 * through TraitsOf. A new character needs an enumerator, a higher characterCount and a row here.
 */
#include "games/jump/starbloop/art/Character.h"

#include "engine/ui/Look.h"

#include <string>

namespace FlappyJump {

namespace {

struct Traits {
    std::string_view name;
    int numberOfSprites;
    float yOffset;
    std::string_view figure;
    Color trail;
};

Traits TraitsOf(Character character) {
    // Rows are found by enumerator value, so their order must match the enum: Balloon is 7 and
    // takes the eighth row. The names also form text keys in the mods, so the spelling "ailcorn"
    // can't be changed here alone.
    static constexpr Traits table[characterCount] {
        {"ufo", 4, 0, "flyer-ufo", Look::sun},
        {"triangle", 4, 0, "flyer-triangle", Color::Hex(0xEE4FC4)},
        {"robot", 4, 0, "flyer-robot", Color::Hex(0x4FC3FF)},
        {"cube", 4, 0, "flyer-cube", Look::lime},
        {"ailcorn", 4, -0.02f, "toy-alicorn", white},
        {"bunny", 3, -0.01f, "toy-bunny", white},
        {"monkey", 4, -0.02f, "toy-monkey", Look::sun},
        {"balloon", 3, 0.09f, "balloon", Look::sun},
        {"superhero", 3, 0.01f, "person-superhero", Look::sun},
    };
    // The cast turns a negative number into a huge one, so this single test catches both ends.
    return std::size_t(character) < std::size(table) ? table[std::size_t(character)]
                                                     : Traits {"unknown", 0, 0, "flyer-ufo", white};
}

} // namespace

namespace CharacterExtension {

std::string_view GetName(Character character) { return TraitsOf(character).name; }
int GetNumberOfSprites(Character character) { return TraitsOf(character).numberOfSprites; }
float GetPositionYOffset(Character character) { return TraitsOf(character).yOffset; }
PictureRef GetPicture(Character character) {
    return Picture("icons/" + std::string(TraitsOf(character).figure));
}
Color GetTrailColor(Character character) { return TraitsOf(character).trail; }

} // namespace CharacterExtension

} // namespace FlappyJump
