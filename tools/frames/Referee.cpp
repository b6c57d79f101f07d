#include "frames/Referee.h"

#include "frames/PoolReferee.h"
#include "frames/SnookerReferee.h"

std::unique_ptr<Referee> Referee::For(OfferedGame game, bool isOfficial) {
    if (game == OfferedGame::Snooker) return std::make_unique<SnookerReferee>(isOfficial);
    return std::make_unique<PoolReferee>(game == OfferedGame::NineBall);
}
