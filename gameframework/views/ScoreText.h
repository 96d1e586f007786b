#pragma once

#include <string>

// A score as people read it: "146", "12.5", or "01:23" for one that is a time in milliseconds.
std::string ScoreText(double score, bool isTimeBasedScore);
