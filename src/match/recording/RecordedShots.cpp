#include "match/recording/RecordedShots.h"

std::vector<KoruMatchRec::RecordedShot> KoruMatchRec::ShotsOf(const RecMatch::Record& record) {
    std::vector<RecordedShot> shots;
    std::optional<RecordedShot> missed; // the first since the last pot
    float missedSeconds = 0;
    const bool isAlone = record.playerBreaks.size() <= 1;
    for (const auto& visit : record.playerBreaks)
        for (const auto& turn : visit->playerTurns) {
            if (!turn->hitBallParams) continue; // timed out, or never finished
            RecordedShot shot{turn, visit->activePlayer,
                              turn->hitBallParams->hitBallTime - turn->startTurnTime};
            if (isAlone && !RecMatch::IsShotSuccess(*turn)) {
                missedSeconds += shot.aimSeconds;
                if (!missed) missed = shot;
                continue;
            }
            shot.aimSeconds += std::exchange(missedSeconds, 0);
            missed.reset();
            shots.push_back(shot);
        }
    if (missed) shots.push_back(*missed);
    return shots;
}
