#pragma once

// For how many refreshes of the display each picture stays, so that all of them stay equally long.
int RefreshesPerPicture(float refreshRate, float targetRate);

// Decides when the next frame begins. A display that takes one picture after the other makes the program
// wait; that is the best clock, so the program only takes care not to be later. Where nothing makes it wait,
// it keeps the time by itself.
class FramePacer {
public:
    // In seconds of a steady clock: from now on, or when the next frame is due.
    double NextFrame(double now, double secondsPerPicture);

private:
    double due_ = 0;
    double pace_ = 0; // of a frame, as a share of its picture's time
};
