#pragma once

#include "engine/render/Color.h"

#include <optional>
#include <string>

namespace Bomblin {

// One player's score in a minigame. Its kind says how it is written.
class IScoreType {
public:
    virtual ~IScoreType() = default;

    virtual int value() const = 0;
    virtual std::string stringValue() const = 0;
    virtual int lastDelta() const = 0;
    virtual bool shouldAnimateDelta() const = 0; // a change may float up where it was earned

    // Of the last change; none if that was 0.
    virtual std::optional<std::string> GetDisplayStringForChanged() const = 0;
    virtual std::optional<Color> GetColorForScoreChanged() const = 0;

    virtual void UpdateValueByDelta(int delta) = 0;
    virtual void SetValue(int value) = 0; // is no change
};

} // namespace Bomblin
