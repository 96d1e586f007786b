#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/TextSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"
#include "engine/ui/Place.h"
#include "engine/ui/UIRectangle.h"
#include "games/rhythm/audio/KeySoundController.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/notes/ToggleStateManager.h"
#include "games/rhythm/play/GameCoreController.h"
#include "games/rhythm/spawning/NoteTemplateManager.h"
#include "games/rhythm/stats/GameStatsComputer.h"
#include "pose/CvDetectionManager.h"

#include <fmt/format.h>
#include <string>

namespace Rhythm {

// What the two game scenes have in common, handed from builder to builder.
struct Stage {
    Ref<GameCoreController> core;
    Ref<Camera> camera;
    Ref<CvDetectionManager> detection;
    Ref<SceneObject> field;      // goes when the song is over
    Ref<Canvas> hud;             // likewise
    Ref<UIRectangle> videoFrame; // the camera's picture
    Ref<SceneObject> overlay;    // a sheet over that picture, as long as it fills the screen
    Ref<KeySoundController> keySound;
    Ref<AudioSource> effectSounds;
    Ref<NoteTemplateManager> noteTemplates;
    Ref<ToggleStateManager> switches;
};

// Clock, music, detection, statistics and controls. The mode's own builder adds what is played.
Stage AddStage(SceneObject& scene, GameModeType mode);

// The camera's picture on a sheet, as high as that and as wide as it has to be.
UIRectangle& AddVideoFrame(const Stage& stage, SceneObject& sheet);

// Keeps an element of another sheet over the middle of that picture, at a share of its size.
void CoverPicture(const Stage& stage, UIRectangle& element, glm::vec2 share);

void AddCombo(const Stage& stage, GameStatsComputer& computer, const Place& place);

template <class Spawner> Spawner& AddSpawner(const Stage& stage, int lane, const glm::vec3& position) {
    Spawner& spawner = stage.field->Add(fmt::format("Lane {}", lane)).template Add<Spawner>();
    spawner.transform().SetLocalPosition(position);
    spawner.laneIndex = lane;
    spawner.noteTemplateManager = stage.noteTemplates;
    spawner.toggleStateManager = stage.switches;
    spawner.gameTimeController = stage.core->gameTimeController;
    spawner.gameStatsController = stage.core->gameStatsController;
    spawner.keySoundController = stage.keySound;
    stage.core->targetSpawnerController->spawners.push_back(spawner);
    return spawner;
}

// "Perfect" and "Good" pop up at an offset from the note, with a sound. Both are in world units.
struct JudgementLook {
    glm::vec2 offset;
    float textSize;
    std::string sound;
};
void AddJudgements(const Stage& stage, TargetEffectPlayer& player, const JudgementLook& look);

// One picture that grows and fades, or several that fly apart. Both wait to be played.
ParticleSystem& AddFlash(SceneObject& parent, const std::string& icon, float size, float degrees = 0);
ParticleSystem& AddSpray(SceneObject& parent, const std::string& icon, float size, int count);

SpriteRenderer& AddSprite(SceneObject& parent, const std::string& icon, float size, int order);

// Swells on the beats of the music.
void AddPulse(const Stage& stage, SceneObject& object, glm::vec2 beatScale);

// A sentence on an ink round at the foot of the screen, hidden at first.
struct Hint {
    Ref<GroupOpacity> group;
    Ref<Label> label;
};
Hint AddHint(ElementParent parent, const TextSource& text, const Place& place);

// Repeats that rule to players who miss one note after the other, until they hit one.
void AddReminder(const Stage& stage, const TextSource& rule);

} // namespace Rhythm
