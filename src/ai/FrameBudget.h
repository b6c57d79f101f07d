#pragma once

// How long one frame of the game may wait for work that can as well go on in the next.
class FrameBudget {
public:
    explicit FrameBudget(double secondsPerFrame) : seconds(secondsPerFrame) {}

    bool IsSpent(); // the first question in a frame starts its time

private:
    double seconds;
    double start = 0;
    int frame = -1;
};
