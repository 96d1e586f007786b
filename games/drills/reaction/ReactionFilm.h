#pragma once

#include "gameframework/videos/Film.h"
#include "gameframework/videos/FilmStage.h"

class HittableTarget;
class ScoreController;

// How the reaction drill goes: hands hit targets, and leave the spiky ones alone.
class ReactionFilm : public Film {
public:
    // Set by the scene
    Ref<FilmStage> stage;
    bool isIntroduction = false; // then the player first finds the place, and is praised in the end

protected:
    Task<void> Play() override;

private:
    struct Hit {
        FilmStage::Side side;
        glm::vec2 place;
    };
    Task<void> Strike(Hit hit);
    Task<void> Celebrate();
    HittableTarget& AddTarget(glm::vec2 place) const;

    Ref<ScoreController> score_;
    int streak_ = 0;
};
