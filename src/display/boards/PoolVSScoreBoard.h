/*
 * Declares the board that a match drives through the MatchDisplay interface, and the scene parts
 * it is put together from. The docks say where each side goes and which way it faces, the pool
 * supplies the sides, and players keeps those of the last Show. Seat numbers index docks, sides
 * and speech bubbles alike.
 */
#pragma once

#include "display/boards/PoolVSScoreBoardPlayer.h"
#include "play/display/PoolVSScoreBoard.h"
#include "ui/widgets/UIElementPool.h"

class GameCamera;
class Label;
class MultiplayerSpeechBubble;
class PlayerBallsBreakDisplay;

// The two players of a versus match, side by side: the player of this device stands first.
class PoolVSScoreBoard : public Component, public MatchDisplay::PoolVSScoreBoard {
public:
    // One side's place: where its board hangs, which way it is laid out, and where its balls go
    // when a PlayerBallsBreakDisplay is handed to it.
    struct DockPosition {
        UIFlipHorizontalLayout::Orientation desiredOrientation = UIFlipHorizontalLayout::Orientation::Left;
        Ref<SceneObject> positionTransform, ballDisplayPositionTransform;
        FIELDS(DockPosition, NoBase, desiredOrientation, positionTransform, ballDisplayPositionTransform)
    };

    std::vector<DockPosition> dockPositions;                 // one for each side
    UIElementPool playerElements;                            // of PoolVSScoreBoardPlayer
    std::vector<Ref<MultiplayerSpeechBubble>> speechBubbles; // for each side; under whichever board is shown
    Ref<SceneObject> prizeContainer;
    Ref<Label> prizeLabel, seriesLabel;
    FIELDS(PoolVSScoreBoard, Component, dockPositions, playerElements, speechBubbles, prizeContainer,
           prizeLabel, seriesLabel)

    void Show(int numPlayers) override;
    // Leaves the sides and their contents as they are; the next Show sets them up anew.
    void Hide() override { Owner().SetActive(false); }
    PoolVSScoreBoardPlayer* GetPlayer(int index) const; // none where no side is
    void SetPlayerBallDisplayToPlayer(PlayerBallsBreakDisplay& display, int player) const;

    void SetPlayer(int player, const std::string& name, const PoolCueProperties* cue) override;
    void SetPlayerProfile(int player, const MatchDisplay::Profile& profile, bool coinsActive,
                          const std::string& pid, bool showPlayerStats, bool showLeaderboardRanking) override;
    void SetAvatar(int player, const MatchDisplay::Avatar& avatar) override;
    void SetPrize(const std::string& prize, const std::string& series) override;
    void SetActivePlayer(int player) override;
    void SetActiveTimeRemaining(int player, bool active) override;
    void SetTimeRemaining(int player, float timeRemaining, float prevTimeRemaining, float normTime,
                          bool forceLabelChange) override;
    // What this device sends appears at seat 0, and what it receives at seat 1.
    void SendMultiplayerMessage(const std::string& text) override { ShowMessage(0, text); }
    void ReceiveMultiplayerMessage(const std::string& text) override { ShowMessage(1, text); }

private:
    void OnLateFrame(float seconds) override;
    const DockPosition& Dock(int player) const;
    void ShowMessage(int player, const std::string& text) const;

    // Rebuilt by Show, with two entries even for a single player; empty before that.
    std::vector<Ref<PoolVSScoreBoardPlayer>> players;
    // Looked up in OnLateFrame, again on each frame until one is found.
    Ref<GameCamera> view;
};
