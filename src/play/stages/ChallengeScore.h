#pragma once

#include <string>

// What an attempt at a stage reached. Points come first; with as many points, less time is better.
struct ChallengeScore {
    int points = 0;
    float secondsPlayed = 0;

    bool IsGreater(const ChallengeScore& other) const {
        return points > other.points || (points == other.points && secondsPlayed < other.secondsPlayed);
    }
    bool IsGEqual(const ChallengeScore& other) const { return !other.IsGreater(*this); }
    bool IsLess(const ChallengeScore& other) const { return other.IsGreater(*this); }
    bool IsLEqual(const ChallengeScore& other) const { return !IsGreater(other); }

    std::string secondsPlayedString() const; // "1:05"
};
