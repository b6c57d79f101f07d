#pragma once

// How long one frame of the game may wait for work that can as well go on in the next.
class FrameBudget {
public:
    // At 60 frames a second. On a faster display each frame gets as much less, or frames would be missed.
    explicit FrameBudget(double secondsPerFrame) : seconds(secondsPerFrame) {}

    bool IsSpent(); // the first question in a frame starts its time

private:
    double seconds;
    double start = 0, available = 0;
    int frame = -1;
};
