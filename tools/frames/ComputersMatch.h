#pragma once

#include "engine/core/PerGame.h"
#include "match/states/PoolMatchState.h"
#include "match/states/PoolMatchStateSerialized.h"
#include "play/PoolStarter.h"

#include <array>
#include <optional>

// What is known of a match with a computer in both seats.
struct FrameOfComputers {
    static inline PerGame<std::array<std::string, 2>> names; // of the opponents, by seat
    std::optional<int> winner;
    // What another match could go on from.
    virtual const std::shared_ptr<StateSerializerBase>* Written() const { return nullptr; }
};

template<class Match> class WithComputers : public Match, public FrameOfComputers {
public:
    void CreatePlayer1() override { Seat(0); }
    void CreatePlayer2() override { Seat(1); }
    void OnGameFinished(bool isPlayerWinner) override {
        winner = isPlayerWinner ? 0 : 1;
        Match::OnGameFinished(isPlayerWinner);
    }

private:
    // Computers only know the way to the second seat; it leads to the next free one.
    void Seat(size_t seat) {
        PoolGameParams& params = *Match::starter->gameParams;
        params.aiPlayerDefinitionName = params.careerPoolPlayerAINameId = (*names)[seat];
        Match::CreatePlayer2();
    }
};

// The match as it is played in the window.
class ComputersMatch : public WithComputers<MatchController> {
public:
    FIELDS(ComputersMatch, MatchController)
};

// And as it is written down after every shot.
class WrittenComputersMatch : public WithComputers<PoolMatchStateSerialized> {
public:
    FIELDS(WrittenComputersMatch, PoolMatchStateSerialized)
    const std::shared_ptr<StateSerializerBase>* Written() const override { return &lastState; }
};

// Plain rules: each turn begins in another match than the one that has written it down.
class ToldComputersMatch : public WithComputers<PoolMatchState> {
public:
    FIELDS(ToldComputersMatch, PoolMatchState)
    const std::shared_ptr<StateSerializerBase>* Written() const override { return &lastState; }

protected:
    void HandOn(SnookerState& state) override;
};
