#include "frames/Referee.h"

#include "frames/PoolReferee.h"
#include "frames/PyramidReferee.h"
#include "frames/SnookerReferee.h"

std::unique_ptr<Referee> Referee::For(OfferedGame game, bool isOfficial) {
    if (game == OfferedGame::Snooker) return std::make_unique<SnookerReferee>(isOfficial);
    if (game == OfferedGame::FreePyramid) return std::make_unique<PyramidReferee>();
    return std::make_unique<PoolReferee>(game == OfferedGame::NineBall);
}
