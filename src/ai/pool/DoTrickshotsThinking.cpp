/*
 * Runs the common search with cannon strikes in place of its first two steps, and with its own
 * choice among the results. The remark starts out as a failure and changes once Choose finds
 * something.
 */
#include "ai/pool/DoTrickshotsThinking.h"

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"
#include "foundation/localisation/L10NString.h"

Routine DoTrickshotsThinking::FindBestResult(PoolAIPlayer& player, Vector3 cuePosition,
                                             std::optional<BallPocketState> state,
                                             Action onFoundABetterResult, Action onEnd) {
    remark = L10N("no cannon :'(").ToSentence().ToString();
    // Copies the cue position but refers to the player and to this object, so both must live until
    // the routine has ended.
    const Action request = [this, &player, cuePosition] {
        SearchUtilities::CreateRequestsCannonShot(thinking.simRequest, player, cuePosition);
    };
    return thinking.DoFindBestResult({.player = &player,
                                      .cuePosition = cuePosition,
                                      .parameters = &playerParameters,
                                      .state = std::move(state),
                                      .createRequestsPocketStates = request,
                                      .createRequestsHittableBalls = request,
                                      .choose = [this, &player] { return Choose(player); },
                                      .onFoundABetterResult = std::move(onFoundABetterResult),
                                      .onEnd = std::move(onEnd)});
}

// The last one after which it plays on, or else the first that pots anything.
std::optional<size_t> DoTrickshotsThinking::Choose(const PoolAIPlayer& player) {
    std::optional<size_t> best;
    for (size_t i = 0; i < player.simResults.size(); i++) {
        const SimResult& result = player.simResults[i];
        const bool isPlayingOn = result.continueOption == ContinueFromPointOption::ContinueTurn ||
                                 result.IsWonBy(player.playerTag);
        // The other player's tag is 1 minus the own one, which needs the tags to be 0 and 1. A pot
        // that hands over the win does not count.
        const bool isPot = result.isAnyBallPotted && !result.IsWonBy(1 - player.playerTag);
        // A result that plays on replaces whatever was chosen, while a mere pot only fills an
        // empty choice. If result 0 is a mere pot and results 1 and 3 play on, 3 is chosen.
        if (isPlayingOn || (isPot && !best)) best = i;
    }
    if (best) remark = L10N("cannon pot!").ToSentence().ToString();
    return best;
}
