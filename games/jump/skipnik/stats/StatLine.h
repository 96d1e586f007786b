#pragma once

#include "engine/text/NumberText.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "gameframework/toys/ToyImage.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <string>

namespace JumpRope {

// A figure and, beside it, the label that is returned.
Label& AddStat(ElementParent parent, const std::string& figure, float size, float labelWidth = 0);

// An animal that fills a slot of a screen.
ToyImage& AddAnimalImage(ElementParent slot, const JumpRopeGameConfig& config, int characterIndex);

inline std::string WholeNumberText(double number) {
    return GroupedText(std::int64_t(number));
} // "1,234", cut off

} // namespace JumpRope
