#pragma once

#include "engine/core/PerGame.h"
#include "match/MatchController.h"

#include <array>
#include <optional>

// The match as it is played in the window, with a computer in both seats.
class ComputersMatch : public MatchController {
public:
    FIELDS(ComputersMatch, MatchController)

    static inline PerGame<std::array<std::string, 2>> names; // of the opponents, by seat
    std::optional<int> winner;

    void CreatePlayer1() override { Seat(0); }
    void CreatePlayer2() override { Seat(1); }
    void OnGameFinished(bool isPlayerWinner) override;

private:
    void Seat(size_t seat);
};
