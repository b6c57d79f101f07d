#include "screens/menus/AimRecordings.h"

#include "display/PoolGameScreen.h"
#include "engine/core/Operations.h"
#include "engine/core/PerGame.h"
#include "match/OfferedGames.h"
#include "match/recording/RecMatch.h"
#include "play/PoolStarter.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"

DESCRIBED(AimRecordings)

static PerGame<std::shared_ptr<KoruMatchRec::RecMatch>> recordedWithAim;

void AimRecordings::ListOperations(OperationList& list) {
    list.Add("RecordAim", &AimRecordings::RecordAim);
    list.Add("PlayBack", &AimRecordings::PlayBack);
}

void AimRecordings::RecordAim() {
    const auto recorder = std::make_shared<KoruMatchRec::RecMatch>();
    recorder->record->skipActions = false;
    *recordedWithAim = recorder;
    const auto params = ParamsOf(OfferedGame::EightBall, *MenuSceneController::instance()->starter);
    params->matchRecorder = recorder;
    PoolGameScreen::Open(params);
}

void AimRecordings::PlayBack() {
    const auto& recorded = *recordedWithAim;
    if (!recorded || !KoruMatchRec::RecMatch::IsPlayable(*recorded->record))
        return BrisaDialog::instance()->Tell(L10N("Nothing recorded"),
                                             L10N("Play a match with \"Record aim\" first."));
    const auto shown = std::make_shared<KoruMatchRec::RecMatch>(*recorded);
    shown->showsAim = true;
    PoolGameScreen::Open(KoruMatchRec::RecMatch::ReplayParams(shown));
}
