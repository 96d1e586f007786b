#pragma once

// Tells what moment of the mixer's sound it is. Sound cards take samples in blocks and not quite evenly,
// and their second is a little longer or shorter than ours; this clock runs smoothly in between.
class AudioClock {
public:
    // The sound card asks for what follows the first `mixedSeconds`, to be heard at that real time.
    void BlockBegins(double mixedSeconds, double realSeconds);

    double AtRealTime(double realSeconds) const { return realSeconds + ahead_; }
    double RealTimeOf(double mixedSeconds) const { return mixedSeconds - ahead_; }

private:
    bool hasBegun_ = false;
    double ahead_ = 0; // of real time
};
