#include "match/OfferedGames.h"

#include "match/recording/RecMatch.h"
#include "play/GameRecord.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"

namespace {

struct Offer {
    RulesName rules;
    int arena; // Back Room, Dockside, Long Table, Clock Loft
};
constexpr Offer offers[] = {
    // in the order of OfferedGame
    {RulesName::EightBallPoolRules, 0},
    {RulesName::NineBallRules, 2},
    {RulesName::SnookerRules, 3},
    {RulesName::FreePyramidRules, 6},
};

} // namespace

std::shared_ptr<PoolGameParams> ParamsOf(OfferedGame offered, const PoolStarter& starter) {
    const Offer& offer = offers[static_cast<size_t>(offered)];
    const GameRecord& game = GameRecord::Of(offer.rules);
    auto params = std::make_shared<PoolGameParams>();
    params->rulesName = offer.rules;
    game.SetUp(*params);
    params->format = PoolGameParams::Format::Clasic;
    // Snooker as friends play it: a person takes their time, a break may be finished though the frame is
    // decided, and one snooker can still turn it.
    params->canCountPlayer1Time = false;
    params->canInterruptPlayerBreak = false;
    params->maxSnookers = 1;
    params->arenaIndex = offer.arena;
    params->tableConfigIndex = starter.GetTableConfigIndex(game.isSnooker() ? "Snooker" : "Pool");
    if (!KoruPlayerSettings::instance()->Model().disableReplays) // to be seen again afterwards
        params->matchRecorder = std::make_shared<KoruMatchRec::RecMatch>();
    return params;
}
