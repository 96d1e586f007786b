/*
 * Holds a player's value and the last change made to it, and writes both as plain numbers.
 * UpdateValueByDelta sets the two together, and the text and color of a change follow from
 * lastDelta_ until the next update.
 */
#pragma once

#include "engine/render/Color.h"
#include "games/party/scores/IScoreType.h"

#include <optional>
#include <string>

namespace Bomblin {

class PointsScore : public IScoreType {
public:
    static constexpr Color lossColor {1, 0, 0, 1};
    static constexpr Color playerOneColor = Color::Bytes(232, 245, 17);
    static constexpr Color playerTwoColor = Color::Bytes(217, 17, 245);

    PointsScore(int playerIndex, bool shouldAnimateDelta)
        : playerIndex_(playerIndex), shouldAnimateDelta_(shouldAnimateDelta) {}

    int value() const override { return value_; }
    std::string stringValue() const override { return Written(value_); }
    int lastDelta() const override { return lastDelta_; }
    bool shouldAnimateDelta() const override { return shouldAnimateDelta_; }
    std::optional<std::string> GetDisplayStringForChanged() const override;
    std::optional<Color> GetColorForScoreChanged() const override;
    void UpdateValueByDelta(int delta) override;
    // Leaves lastDelta_ as it is: after +5 and SetValue(40) the change still reads 5.
    void SetValue(int value) override { value_ = value; }

protected:
    // Writes totals and changes alike, so one override alters both.
    virtual std::string Written(int amount) const { return std::to_string(amount); }

private:
    const int playerIndex_;
    const bool shouldAnimateDelta_;
    int value_ = 0;
    int lastDelta_ = 0;
};

} // namespace Bomblin
