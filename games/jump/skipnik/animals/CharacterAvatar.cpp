/*
 * Shows one small animal under its object and swaps it when another index is set: the old one is
 * destroyed before the new one is instantiated.
 */
#include "games/jump/skipnik/animals/CharacterAvatar.h"

#include "games/jump/skipnik/animals/JumpRopeCharacter.h"

namespace JumpRope {

void CharacterAvatar::SetActiveCharacter(int index) {
    // Choosing the same animal again leaves it standing undisturbed.
    if (index == currCharacterIndex_)
        return;
    currCharacterIndex_ = index;
    if (currAnimalObject_)
        currAnimalObject_->Destroy();
    if (index < 0)
        return;

    JumpRopeCharacter& animal = (*gameConfig)[index].template_.Instantiate(object());
    animal.mode = JumpRopeCharacter::Mode::Avatar;
    animal.transform().SetLocalScale(glm::vec3(0.2f));
    animal.transform().SetLocalPosition(-0.5f * animal.transform().localPosition());
    animal.SetYaw(-150);
    currAnimalObject_ = animal.object();
}

} // namespace JumpRope
