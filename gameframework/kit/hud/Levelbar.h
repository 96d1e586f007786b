#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"

#include <optional>

class AudioClip;
class AudioSource;
class Canvas;
class Graphic;
class Label;

// Shows a level, and how much of it is done. It flashes when the level changes, and shows the progress again
// when that is over.
class Levelbar : public Component {
public:
    // Set by the scene
    Ref<Canvas> canvas; // may be missing
    Ref<Label> levelLabel;
    Ref<Graphic> fillImage; // as much of it as is done
    Ref<Graphic> background;
    Ref<AudioSource> audioSource;

    void SetLevel(int level, const Color& fillColor);
    void SetMaxLevelState();
    void SetLevelProgress(float progress, bool positiveAnimation, bool negativeAnimation);
    Task<void> FlashProgress(int loopTimes, Color baseColor); // or the flash that is going on
    void PlaySound(const std::shared_ptr<AudioClip>& clip);
    glm::vec3 PopScorePlace() const; // from where a score floats up to it

protected:
    void OnStart() override;

private:
    Task<void> Flash(int loopTimes, Color baseColor);
    Task<void> ShowProgressAfter(Task<void> flash);
    void ShowProgress();

    Color fillColor_;
    float progress_ = 0;
    std::optional<Task<void>> flash_; // the last one
};
