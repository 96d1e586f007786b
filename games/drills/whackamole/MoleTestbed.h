#pragma once

#include "engine/scene/Template.h"

namespace WhackAMole {

class MoleCharacter;

// For trying moles one by one. The arrows choose, the space bar lets one escape or come, and while Shift is
// held a collider follows the pointer.
class MoleTestbed : public Component {
public:
    // Set by the scene
    std::vector<Template<MoleCharacter>> moles;
    Ref<SceneObject> activeMoleContainer;
    Ref<SceneObject> colliderHandle; // may be missing

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void SelectMole(int delta);
    void ExpireOrBringMole();
    void MoveHandle() const;

    Ref<MoleCharacter> activeMole_;
    int index_ = 0;
    glm::vec3 handleHome_ {0};
};

void BuildMoleTestbed(SceneObject& scene);

} // namespace WhackAMole
