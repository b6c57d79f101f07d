#include "screens/editor/StagesEditorScreen.h"

#include "editor/ChallengesEditor.h"
#include "editor/UserChallenge.h"
#include "editor/UserCreatedChallenges.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "match/recording/RecMatch.h"
#include "screens/editor/LevelEditorScreen.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(StageEditButton)
DESCRIBED(StagesEditorScreen)

// ---- A stage ----

void StageEditButton::ListOperations(OperationList& list) {
    list.Add("Edit", &StageEditButton::Edit);
    list.Add("Delete", &StageEditButton::Delete);
    list.Add("UploadToServer", &StageEditButton::UploadToServer);
}

void StageEditButton::Init(StagesEditorScreen& screen, std::shared_ptr<UserChallenge> challenge, int id) {
    editor = &screen;
    userChallenge = std::move(challenge);
    stageId = id;
    Loc::ChangeText(idLabel, Loc::Format("stage {0}", id + 1));
    KoruMatchRec::RecMatch proof;
    if (userChallenge->Data().highestScoreRecording)
        proof.record = userChallenge->Data().highestScoreRecording;
    const auto& best = userChallenge->Data().maxScore;
    const bool isProven = (best ? best->pottedBalls : 0) >= userChallenge->Position().maxScore().shotsPlayed;
    Loc::ChangeText(readyToPublishLabel,
                    isProven ? Loc::Format("Ready to publish. Your score is {0}", proof.score())
                             : L10N("Play and clear the table to prove if it possible"));
}

void StageEditButton::Edit() { LevelEditorScreen::Open(userChallenge); }
void StageEditButton::Delete() { editor->DeleteStage(stageId); }

void StageEditButton::UploadToServer() {
    userChallenge->UploadUnproven([](bool isPublished) {
        BrisaDialog::instance()->Tell(L10N(isPublished ? "upload success" : "upload fail").ToTitle(),
                                      L10N(isPublished ? "The server has it." : "The log says why."));
    });
}

// ---- All of them ----

void StagesEditorScreen::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("AddNew", &StagesEditorScreen::AddNew);
}

void StagesEditorScreen::OnEnabled() {
    ShowStages();
    UITools::ChangeText(beginningLabel,
                        Text::Format("new: \"{0}\", {1} table, {2} of {3} mm", beginning->challengeName,
                                     beginning->table()->Owner().name,
                                     beginning->ballTemplate()->Owner().name,
                                     std::lround(beginning->ballRadius() * 2000)));
}

void StagesEditorScreen::ShowStages() {
    listElementPool.ClearPool(false);
    int id = 0;
    for (const auto& stage : UserCreatedChallenges::instance()->All())
        if (auto* row = listElementPool.NextElement<StageEditButton>()) row->Init(*this, stage, id++);
    listElementPool.HideUnused();
    if (id > 0) Start(UITools::DoShowTop(listElementPool.UsedObjects().front(), scrollView));
}

void StagesEditorScreen::AddNew() {
    UserCreatedChallenges::instance()->AddNew(UserChallenge::RecordOfFirstStage(
        *beginning->poolChallenges().GetChallengeOrDefault(beginning->challengeName)));
    ShowStages();
}

void StagesEditorScreen::DeleteStage(int id) {
    const auto& stages = UserCreatedChallenges::instance()->All();
    if (id >= std::ssize(stages)) return;
    UserCreatedChallenges::instance()->Delete(*stages[static_cast<size_t>(id)]);
    ShowStages();
}
