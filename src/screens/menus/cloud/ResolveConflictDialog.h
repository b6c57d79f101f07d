#pragma once

#include "social/cloud/SnapshotSyncManager.h"
#include "ui/navigation/UILayer.h"

class KoruPlayerSettings;
class Label;
class MultiplayerRankDisplay;
class PlayerCareer;

// One of the two saves, by what a player knows his own by.
class ResolveConflictDialogVersion : public Component {
public:
    Ref<Label> coinsLabel, cashLabel, multiplayerGamesPlayedLabel, stagesPassedLabel, cueLabel;
    Ref<MultiplayerRankDisplay> rankDisplay;
    FIELDS(ResolveConflictDialogVersion, Component, coinsLabel, cashLabel, multiplayerGamesPlayedLabel,
           stagesPassedLabel, cueLabel, rankDisplay)

    void Init(const KoruPlayerSettings& player, const PlayerCareer& career);
};

// Both devices have played on: the player chooses the save that he goes on with.
class ResolveConflictDialog : public UILayer, public ConflictDialog {
public:
    Ref<ResolveConflictDialogVersion> localVersion, remoteVersion;

    void Show(Conflict conflict, Choice onComplete) override;
    void ButtonCallback_OnLocalVersionSelected() { Finish(false); }
    void ButtonCallback_OnServerVersionSelected() { Finish(true); }

    void ListOperations(OperationList& list) override;
    FIELDS(ResolveConflictDialog, UILayer, localVersion, remoteVersion)

private:
    void Finish(bool useServerVersion);
    void OnFrame(float) override {} // the back key has no answer

    Choice onComplete;
};
