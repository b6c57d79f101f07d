#pragma once

#include <memory>

class PoolGameParams;
class PoolStarter;

// The games that the start screen offers, and one that is played in rooms alone. All that play one, on the
// screen or without, start it from here.
enum class OfferedGame { EightBall, NineBall, Snooker, FreePyramid };

// Rules, rack and table; who plays is still to be said.
std::shared_ptr<PoolGameParams> ParamsOf(OfferedGame game, const PoolStarter& starter);
