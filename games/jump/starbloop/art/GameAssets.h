#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/jump/starbloop/art/SoundManager.h"

#include <array>
#include <memory>
#include <vector>

namespace FlappyJump {

class GroundSetupHint;
class SetupArrow;

// A part of the world, centred on its object.
class Piece : public Component {
public:
    const glm::vec2& size() const { return size_; }
    void SetSize(const glm::vec2& size); // of the box collider on the same object, too

private:
    glm::vec2 size_ {0};
};

// What a match is built of. A scene has one.
class GameAssets : public Component {
public:
    struct SoundAudioClip {
        SoundManager::Sound sound;
        std::shared_ptr<AudioClip> audioClip;
    };

    static GameAssets& GetInstance();

    // Set by the scene
    Template<Piece> pfPipeHeadLight;
    Template<Piece> pfPipeHead;
    Template<Piece> pfPipeBody;
    Template<Piece> pfPipeBase;
    std::vector<Template<Piece>> pfGrounds;
    std::array<Template<Piece>, 3> pfClouds;
    Template<SceneObject> pfBirdExplosion;
    Template<GroundSetupHint> pfGroundSetupHint; // one unit large
    Template<SetupArrow> pfSetupArrow;
    std::vector<SoundAudioClip> soundAudioClipArray;

protected:
    void OnCreated() override;
};

} // namespace FlappyJump
