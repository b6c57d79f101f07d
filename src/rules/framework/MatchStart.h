#pragma once

#include "engine/core/Ref.h"
#include "play/Rules.h"
#include "play/display/Avatar.h"

#include <string>

class PoolGameParams;
class PoolMatch;
class PoolPlayerBase;
struct HitBallParams;
struct HitInfo;

// What every game does before its first strike, and before each one.
namespace MatchStart {

// The seat that breaks. In the career the boss may have a say; else it is the one that was chosen.
int StartingPlayer(const PoolGameParams& params, int chosen);

void PutChalkAway(const PoolGameParams& params); // where the match allows none
void FillPauseMenu(PoolMatch& match);
void OfferCues(const Ref<PoolMatch>& match); // those that he has, and the one that the match has given
void SetUpPoolBoard(PoolMatch& match);       // and puts everything else away
std::string GameName(RulesName rules);
std::string CenterLabel(const PoolGameParams& params); // between the names: what is played for, or the series
std::string SeriesLabel(const PoolGameParams& params); // below it: how many frames win the series, if any do
MatchDisplay::Avatar OpponentAvatar(const PoolGameParams& params);

// An empty book for the coming shot, with the table as it lies.
void SetupCurrentHit(HitInfo& hit, PoolMatch& match);

// The strike, with the ball where it was struck: in hand, it was put there after the turn had begun.
void WriteStrike(HitInfo& hit, PoolPlayerBase& player, const HitBallParams& strike);

// Once a turn has begun: whoever does not play it themselves sees the whole table meanwhile.
void ShowTableToOnlooker(PoolMatch& match);

} // namespace MatchStart
