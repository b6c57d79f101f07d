#pragma once

// What a match teaches the computer opponent about the person it plays, and what it is asked to aim for.

struct MatchStats {
    int numPots = 0;
    int numTurnsPlayed = 0;
    float difficultySum = 0;
};

struct MatchParameters {
    enum class Outcome { Win, Lose, Draw, None }; // for the person

    Outcome desiredOutcome = Outcome::Win;
    float servedDifficulty = 0; // 0 to 1
    int distanceKept = 0;       // pots ahead of the person, -7 to 7
};
