/*
 * Formats time scores as minutes, without fractions of a millisecond, others as short numbers.
 */
#include "gameframework/views/ScoreText.h"

#include "engine/text/NumberText.h"
#include "engine/text/TimeText.h"

std::string ScoreText(double score, bool isTimeBasedScore) {
    return isTimeBasedScore ? MinutesText(std::chrono::milliseconds(std::int64_t(score))) : ShortText(score);
}
