#pragma once

#include "play/PoolGameParams.h"

// What a game is. Whatever rooms, racks, boards and opponents ask about it stands here and nowhere else. A
// new one is an entry in GameRecord.cpp, with its rules in RulesConfig.json; the compiler says what that
// entry lacks.
struct GameRecord {
    using Family = PoolGameParams::GameRules;
    enum class Order { Colours, EightInMiddle, DecidingBallInMiddle, ByNumber }; // of the balls in the rack
    enum class On { Any, OwnGroup, Lowest, Named };                              // what may be hit first

    // Has to be given: there is none by itself.
    template<class T> struct Given {
        constexpr Given(T value) : value(value) {}
        constexpr operator T() const { return value; }
        T value;
    };

    Given<const char*> title; // the key of a text
    Given<Family> family;     // EightBall or Snooker: what it is played with
    Given<int> balls, lines;  // of the rack
    Given<PoolGameParams::RedsConfiguration> rack;
    Given<Order> order;
    Given<On> on;
    Given<PoolBallType> decidingBall; // that wins the frame; UnknownType where points do
    Given<PoolGameParams::PocketNominationType> called;
    const char* decidedBy = "";   // the key of what is said when it falls, with the player's name
    const char* lostBy = "";      // ... with a foul, where the foul's own name wouldn't explain it
    bool isAnyBallStruck = false; // the cue ball is one of them all

    static const GameRecord& Of(RulesName rules);
    static const GameRecord& Of(const PoolGameParams& params) { return Of(params.rulesName); }
    static RulesName RulesInRoom(PoolGameParams::GameRules rules); // a room says less

    bool isSnooker() const { return family == Family::Snooker; }
    // Whether a player can score with this ball.
    bool CountsFor(PoolBallType ball, PoolBallType ownGroup) const;
    void SetUp(PoolGameParams& params) const; // family, rack and what is called
    PoolGameParams::Opponent ComputerSeat() const;
};
