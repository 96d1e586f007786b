/*
 * Runs a small scene in which one mole at a time can be watched and hit. BuildMoleTestbed fills in
 * the templates and the hole; OnStart notes where the handle rests and brings the first mole, and
 * from then on OnFrame turns keys into changes. The index and the reference to the current mole
 * are the state that the methods share.
 */
#include "games/drills/whackamole/MoleTestbed.h"

#include "engine/audio/AudioListener.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "engine/physics/CircleCollider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Look.h"
#include "gameframework/kit/HandTrail.h"
#include "games/drills/whackamole/Garden.h"
#include "games/drills/whackamole/MoleCharacter.h"
#include "games/drills/whackamole/MoleTemplates.h"

namespace WhackAMole {

void MoleTestbed::OnStart() {
    if (colliderHandle)
        handleHome_ = colliderHandle->transform().position();
    SelectMole(0);
}

void MoleTestbed::SelectMole(int delta) {
    if (moles.empty())
        return;
    const int count = int(moles.size());
    // Adding count keeps the index from going negative: of five moles, -1 from index 0 gives (0 -
    // 1 + 5) % 5 = 4. A delta of 0 brings the same kind afresh.
    index_ = (index_ + delta + count) % count;
    Log(LogLevel::Line, "Select mole " + std::to_string(index_));
    // The old mole goes first, so that two never share the hole.
    if (activeMole_)
        activeMole_->object().Destroy();
    Log(LogLevel::Line, "Instantiating mode");
    activeMole_ = moles[std::size_t(index_)].Instantiate(*activeMoleContainer);
}

void MoleTestbed::OnFrame() {
    if (WentDown(Key::Left) || WentDown(Key::Up))
        SelectMole(-1);
    else if (WentDown(Key::Right) || WentDown(Key::Down))
        SelectMole(1);
    else if (WentDown(Key::Space))
        ExpireOrBringMole();
    if (colliderHandle)
        MoveHandle();
}

void MoleTestbed::ExpireOrBringMole() {
    // When the last mole is gone, the same kind comes up again.
    if (!activeMole_) {
        SelectMole(0);
        return;
    }
    Log(LogLevel::Line, "Expiring mode");
    activeMole_->Expire();
}

void MoleTestbed::MoveHandle() const {
    const glm::vec2 pointer = Camera::Main()->ToWorld(PointerPosition());
    const bool isHeld = IsHeld(Key::LeftShift) || IsHeld(Key::RightShift);
    // Without Shift the handle goes back to its place at the side, so the pointer can move across
    // the mole without hitting it.
    colliderHandle->transform().SetPosition(isHeld ? glm::vec3(pointer, 0) : handleHome_);
}

void BuildMoleTestbed(SceneObject& scene) {
    SceneObject& camera = scene.Add("Camera");
    camera.transform().SetLocalPosition({0, 1, -10});
    camera.Add<Camera>().background = Look::pool;
    camera.Add<AudioListener>();
    AddLawn(scene);

    SceneObject& handle = scene.Add("Handle");
    handle.transform().SetLocalPosition({1, 1.4f, 0});
    handle.Add<HandTrail>().order = Order::hands;
    CircleCollider& collider = handle.Add<CircleCollider>();
    collider.isTrigger = true;
    collider.SetRadius(0.07f);

    MoleTestbed& testbed = scene.Add<MoleTestbed>();
    testbed.colliderHandle = handle;
    // The hole is the parent of the moles, so they come up in it without a position of their own.
    testbed.activeMoleContainer = HoleTemplate().InstantiateAt({0, 0.5f, 0}, scene);
    for (int kind = 0; kind < moleKindCount; ++kind)
        testbed.moles.push_back(MoleTemplate(MoleKind(kind)));
}

} // namespace WhackAMole
