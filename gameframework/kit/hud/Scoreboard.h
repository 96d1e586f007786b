/*
 * Declares a component that shows a score over a coloured background, with one animation for the
 * label and another for the background.
 */
#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"

class Canvas;
class Graphic;
class Label;
class Tween;

// Shows a score.
class Scoreboard : public Component {
public:
    // Set by the scene
    Ref<Canvas> canvas; // may be missing
    Ref<Label> scoreLabel;
    Ref<Graphic> background;

    void UpdateScore(const std::string& score, bool animated);
    void UpdateScoreAndBackgroundColor(const std::string& score, const Color& backgroundColor);
    void PlayBreakRecordAnimation();

protected:
    void OnStart() override;

private:
    // Kept so that the next punch can complete it first; null until there was one.
    std::shared_ptr<Tween> labelPunch_;
    std::shared_ptr<Tween> backgroundPunch_;
};
