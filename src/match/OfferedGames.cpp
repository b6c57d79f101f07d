#include "match/OfferedGames.h"

#include "match/recording/RecMatch.h"
#include "play/PoolGameParams.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"

namespace {

using Rules = PoolGameParams::GameRules;
using Rack = PoolGameParams::RedsConfiguration;
using Called = PoolGameParams::PocketNominationType;

struct Offer {
    Rules rules;
    RulesName rulesName;
    const char* table;
    int balls, lines;
    Rack rack;
    Called called;
    int arena; // Back Room, Dockside, Long Table
};
constexpr Offer offers[] = {
    // in the order of OfferedGame
    {Rules::EightBall, RulesName::EightBallPoolRules, "Pool", 15, 5, Rack::Triangle, Called::EightBall, 0},
    {Rules::EightBall, RulesName::NineBallRules, "Pool", 9, 5, Rack::Diamond, Called::NoNomination, 2},
    {Rules::Snooker, RulesName::SnookerRules, "Snooker", 15, 5, Rack::Triangle, Called::NoNomination, 3},
};

} // namespace

std::shared_ptr<PoolGameParams> ParamsOf(OfferedGame game, const PoolStarter& starter) {
    const Offer& offer = offers[static_cast<size_t>(game)];
    auto params = std::make_shared<PoolGameParams>();
    params->matchRules = offer.rules;
    params->rulesName = offer.rulesName;
    params->useActionEightBall = true;
    params->numBalls = offer.balls;
    params->numLines = offer.lines;
    params->redsConfiguration = offer.rack;
    params->pocketNominationType = offer.called;
    params->format = PoolGameParams::Format::Clasic;
    // Snooker as friends play it: a person takes their time, a break may be finished though the frame is
    // decided, and one snooker can still turn it.
    params->canCountPlayer1Time = false;
    params->canInterruptPlayerBreak = false;
    params->maxSnookers = 1;
    params->arenaIndex = offer.arena;
    params->tableConfigIndex = starter.GetTableConfigIndex(offer.table);
    if (!KoruPlayerSettings::instance()->Model().disableReplays) // to be seen again afterwards
        params->matchRecorder = std::make_shared<KoruMatchRec::RecMatch>();
    return params;
}
