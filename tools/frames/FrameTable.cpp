/*
 * Plays whole frames between two computers and tells how they went. The constructor copies the
 * hall from the main scene's template; Play seeds chance, turns the order into parameters and a
 * controller class, starts the match and steps the application until the game is done or a limit
 * is reached. Between steps Carry may start another match from the written state, while the
 * witness, which hangs on the shared parameters, keeps counting across all of them.
 */
#include "frames/FrameTable.h"

#include "TableHash.h"
#include "ai/GaussDistribution.h"
#include "ai/PoolAIPlayers.h"
#include "base/Log.h"
#include "base/Random.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "frames/ComputersMatch.h"
#include "match/MatchChoice.h"
#include "play/GameRecord.h"
#include "play/PoolStarter.h"
#include "play/turns/StateSerializerBase.h"
#include "table/PoolBall.h"

#include <stdexcept>
#include <utility>

namespace {

constexpr int framesPerSecond = 60;
constexpr int mostShots = 500;
constexpr int longestTurn = 300 * framesPerSecond; // in frames, with the rolling of the balls

// Every ball adds whether it is in the game, but only those that are add place and turn: where a
// potted ball was left makes no difference. The height is left out as well.
uint64_t HashOf(const PoolMatch& match) {
    TableHash hash;
    for (const Ref<PoolBall>& ball : match.balls) {
        hash.Add(ball->inGame);
        if (!ball->inGame) continue;
        const auto& [place, turn] = ball->body().currentTransform;
        hash.AddBits(place.x, place.z, turn.x, turn.y, turn.z, turn.w);
    }
    return hash.value;
}

// What the game itself found wrong: callbacks that threw, content that is missing.
void ReportErrors(const std::string& log, FrameWitness& witness) {
    constexpr std::string_view mark = "\nerror: ";
    // The added line break lets an error on the very first line match too. From "error: a" and a
    // second line it cuts the 8 characters between the two breaks; without a closing break substr
    // stops at the end of the text.
    const std::string lines = "\n" + log;
    for (size_t at = lines.find(mark); at != std::string::npos; at = lines.find(mark, at + 1))
        witness.Report(lines.substr(at + 1, lines.find('\n', at + 1) - at - 1));
}

} // namespace

FrameTable::FrameTable(Files::Path storage)
    : application({Application::ShippedAssets(), std::move(storage)}, time) {
    const Log::Capture quiet;
    SceneObject* scene = SceneTemplates::Find("Main");
    PoolStarter* hall = scene ? scene->GetBelow<PoolStarter>() : nullptr;
    if (!hall) throw std::runtime_error("there is no hall to play in:\n" + quiet.lines);
    starter = &Copy(*hall);
}

FrameTable::~FrameTable() = default;

PlayedFrame FrameTable::Play(const FrameOrder& order) {
    const Log::Capture log;
    const PoolAIPlayers& known = *PoolAIPlayers::instance();
    // The two lookups tell of a stranger differently: for snooker the name of the player that
    // comes back is compared, for the other games the result itself is tested.
    for (const std::string& name : order.players)
        if (order.game == OfferedGame::Snooker ? known.GetPlayer(name)->name != name
                                               : !known.GetCareerPoolAIPlayer(name))
            throw std::runtime_error("nobody is called \"" + name + "\"");
    // This and the next line have to come before the match starts, or the frame would depend on
    // those played before it.
    Chance::SeedAll(order.seed);
    *GaussDistribution::instance() = {}; // it draws in pairs, and may still hold half of one
    const auto params = ParamsOf(order.game, *starter);
    const bool isSnooker = order.game == OfferedGame::Snooker;
    params->opponentType = GameRecord::Of(*params).ComputerSeat();
    if (isSnooker) params->numBalls = order.reds;
    using enum FrameOrder::Turns;
    const bool isWritten = order.turns == Written || order.turns == Carried;
    if (isWritten) {
        params->useSerializedStateGameType = params->useSnookerSerializedStateGameType = true;
        if (isSnooker) params->rulesName = RulesName::SnookerOfficialRules;
    }
    *MatchChoice::ownController = isWritten             ? &WrittenComputersMatch::classInfo
                                  : order.turns == Told ? &ToldComputersMatch::classInfo
                                                        : &ComputersMatch::classInfo;
    // Even seeds let seat 0 begin and odd ones seat 1, so a run of seeds alternates.
    params->startingPlayer = static_cast<int>(order.seed % 2);
    *FrameOfComputers::names = order.players;

    PlayedFrame played{.witness = std::make_shared<FrameWitness>(order.game, isWritten)};
    played.witness->onShot = order.onShot;
    // Set before StartGame, so that the witness is there for the first turn.
    params->matchRecorder = played.witness;
    starter->StartGame(params);
    int frames = 0, lastShot = 0;
    // Gives up after 500 shots, or after 18000 frames without a new one, which are five minutes of
    // play.
    for (int shots = 0; !starter->match->gameDone && shots < mostShots && frames - lastShot < longestTurn;
         frames++) {
        application.Frame(1.0f / framesPerSecond);
        // The exchange stores the new count and returns the old one; if they differ, a shot was
        // just made and the wait starts over.
        if (std::exchange(shots, played.witness->shots) != played.witness->shots) lastShot = frames;
        // Told turns are tried from the first frame on, carried ones only after a shot. Most calls
        // find nothing new and return.
        if (order.turns == Told || (order.turns == Carried && shots > 0)) Carry();
    }
    // Looked up only now, since Carry may have put another match in place of the first.
    const PoolMatch& match = *starter->match;
    const auto& frame = dynamic_cast<const FrameOfComputers&>(match);
    // Whole seconds, rounded down: 150 frames are 2.
    played.seconds = frames / framesPerSecond;
    played.winner = frame.winner;
    played.board = HashOf(match);
    if (frame.winner)
        played.witness->OnFrameWon(*frame.winner, match);
    else
        played.witness->Report("the frame does not end");
    ReportErrors(log.lines, *played.witness);
    return played;
}

// Only for matches that write their state, as Written() is null for a live one. Comparing the
// bytes keeps it from starting over from the same state at every frame.
void FrameTable::Carry() {
    const auto& written = *dynamic_cast<const FrameOfComputers&>(*starter->match).Written();
    const std::shared_ptr<PoolGameParams> params = starter->gameParams;
    if (!written || (params->writtenState && params->writtenState->Bytes() == written->Bytes())) return;
    params->writtenState = std::make_shared<StateSerializerBase>(written->Bytes());
    starter->StartGame(params);
}
