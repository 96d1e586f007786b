#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/scores/IScoreType.h"

class TextRenderer;

namespace Bomblin {

// The last change of a score, which floats up from where it happened, or below another one that is there.
class JambooScoreChange : public Component {
public:
    // Set by the template
    Ref<TextRenderer> scoreLabel;
    float scoreReach = 1; // from the middle of the picture to where it would rise into the score

    static Template<JambooScoreChange> StandardTemplate();

    // Takes the change as it is now: the score may have changed again before the frame is over.
    void Show(const IScoreType& currentScoreState);

private:
    bool IsTaken(glm::vec2 start) const;

    glm::vec2 start_ {0};
};

} // namespace Bomblin
