#pragma once

#include "match/recording/ReplayGameType.h"

// For developers: a whole recorded match on one line of time, with the pauses in it, as its player saw it and
// how he aimed. A slider goes to any moment.
class PlaybackGameType : public ReplayGameType {
public:
    FIELDS(PlaybackGameType, Component)

    float currentPlayingTime = 0; // seconds since the match began
    float totalTime = 0;

    void StartGame() override;

    // Seconds until the end of the last turn, or a guess where it has none.
    static float GetDuration(const KoruMatchRec::RecMatch& recorded);
    // -1 before all turns.
    int GetTurnIdForTime(float time) const;

private:
    void OnFrame(float seconds) override;
    void SetTime(float part); // by hand: it stands there for a moment
    void LoadTurn(int turn);
    void SetCueBallForTime(const Turn& turn) const;
    void SetCueForTime(const Turn& turn) const;

    std::vector<std::shared_ptr<Turn>> playedTurns; // all of them
    int loadedTurn = -1;
    float scrollPauseTime = 0;
};
