/*
 * Builds the two sides of a versus match and passes what the match reports on to the right one.
 * Show has to come first: it takes both sides from the pool, docks them and fills players, which
 * GetPlayer and the setters read. A setter called for a seat without a side does nothing. Each
 * late frame also hides what hangs below the boards while the camera looks from above.
 */
#include "display/boards/PoolVSScoreBoard.h"

#include "cameras/GameCamera.h"
#include "display/boards/PlayerBallsBreakDisplay.h"
#include "display/messages/MultiplayerSpeechBubble.h"
#include "engine/core/Scene.h"
#include "people/AvatarDisplay.h"
#include "ui/tools/UITools.h"

DESCRIBED(PoolVSScoreBoard)

const PoolVSScoreBoard::DockPosition& PoolVSScoreBoard::Dock(int player) const {
    // Wraps around, so with two docks player 2 gets the first again; the list needs at least one
    // entry.
    return dockPositions[static_cast<size_t>(player) % dockPositions.size()];
}

void PoolVSScoreBoard::Show(int numPlayers) {
    Owner().SetActive(true);
    playerElements.ClearAndInit(true);
    players.clear();
    for (const int i : {0, 1}) {
        auto* side = playerElements.NextElement<PoolVSScoreBoardPlayer>();
        side->Init(*Dock(i).positionTransform, Dock(i).desiredOrientation);
        players.push_back(side);
        // Both sides exist even with one player; the second is only switched off, so GetPlayer(1)
        // still finds it.
        side->Owner().SetActive(numPlayers > i);
    }
}

PoolVSScoreBoardPlayer* PoolVSScoreBoard::GetPlayer(int index) const {
    // A negative index turns into a huge unsigned one and ends at none as well.
    const auto i = static_cast<size_t>(index);
    return i < players.size() ? players[i].Get() : nullptr;
}

void PoolVSScoreBoard::OnLateFrame(float) {
    if (!view) view = GetScene().Find<GameCamera>();
    // Until a camera is found, everything stays visible.
    for (const Ref<PoolVSScoreBoardPlayer>& side : players)
        UITools::SetAlpha(side->belowBoard, view && view->IsAbove() ? 0.0f : 1.0f);
}

void PoolVSScoreBoard::SetPlayerBallDisplayToPlayer(PlayerBallsBreakDisplay& display, int player) const {
    using Side = UIFlipHorizontalLayout::Orientation;
    using Orientation = PlayerBallsBreakDisplay::Orientation;
    const DockPosition& dock = Dock(player);
    display.Owner().SetParent(dock.ballDisplayPositionTransform.Get());
    display.GetTransform().SetLocalPosition({});
    display.orientation = dock.desiredOrientation == Side::Left ? Orientation::Left : Orientation::Right;
}

void PoolVSScoreBoard::SetPlayer(int player, const std::string& name, const PoolCueProperties* cue) {
    if (auto* side = GetPlayer(player)) side->SetPlayer(name, cue);
}

void PoolVSScoreBoard::SetPlayerProfile(int player, const MatchDisplay::Profile& profile, bool coinsActive,
                                        const std::string& pid, bool showPlayerStats,
                                        bool showLeaderboardRanking) {
    // The side takes the last two flags in the opposite order; both are bool, so a mix-up would
    // compile.
    if (auto* side = GetPlayer(player))
        side->SetPlayerProfile(profile, coinsActive, pid, showLeaderboardRanking, showPlayerStats);
}

void PoolVSScoreBoard::SetAvatar(int player, const MatchDisplay::Avatar& avatar) {
    const auto* side = GetPlayer(player);
    if (side && side->avatar) side->avatar->ShowUrlOrSprite(avatar.imageUrl, avatar.spriteName);
}

void PoolVSScoreBoard::SetPrize(const std::string& prize, const std::string& series) {
    UITools::SetActive(prizeContainer, !prize.empty());
    UITools::ChangeText(prizeLabel, prize);
    UITools::ChangeText(seriesLabel, series);
}

// Whoever is right already is left alone.
void PoolVSScoreBoard::SetActivePlayer(int player) {
    for (size_t i = 0; i < players.size(); i++) {
        const bool isPlaying = static_cast<int>(i) == player;
        // isActive() changes as soon as an animated change begins, so repeated calls do not
        // restart it. An index without a side, such as -1, ends the turn of both.
        if (players[i]->isActive() != isPlaying) players[i]->SetActiveWithAnimation(isPlaying);
    }
}

void PoolVSScoreBoard::SetActiveTimeRemaining(int player, bool active) {
    if (auto* side = GetPlayer(player)) side->SetActiveTimeRemaining(active);
}

void PoolVSScoreBoard::SetTimeRemaining(int player, float timeRemaining, float prevTimeRemaining,
                                        float normTime, bool forceLabelChange) {
    if (auto* side = GetPlayer(player))
        side->SetTimeRemaining(timeRemaining, prevTimeRemaining, normTime, forceLabelChange);
}

void PoolVSScoreBoard::ShowMessage(int player, const std::string& text) const {
    const auto seat = static_cast<size_t>(player);
    if (seat < speechBubbles.size() && speechBubbles[seat]) speechBubbles[seat]->UpdateBubble(text);
}
