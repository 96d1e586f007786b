#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"

#include <string>
#include <vector>

namespace JumpRope {

// A speech bubble with a player's count. It pops up; unpinned, it floats off and destroys itself.
class CountingBubble : public Component {
public:
    static Template<CountingBubble> StandardTemplate();

    // Set by the template
    Ref<Label> label;
    std::vector<Color> colors; // one for each player
    Ref<GroupOpacity> body;    // pops up, and fades in the end; may be missing
    float xOffsetSpan = 0.2f;
    float yOffsetMax = 0.05f;

    void SetText(const std::string& text, int playerIndex);
    void Unpin();

protected:
    void OnStart() override;
};

// "1P" or "2P" with a tick, over the animal of a player who is ready.
class ReadyMarker : public Component {
public:
    void Initialize(float height, bool isFirstPlayer);
};

} // namespace JumpRope
