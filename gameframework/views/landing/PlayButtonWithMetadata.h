#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class Label;

// A play button that also says how well its game went so far.
class PlayButtonWithMetadata : public Component {
public:
    Ref<Label> highScoreLabel; // set by the template

    virtual void UpdateButtonMetadata(const std::string& highScoreLabelString);
};
