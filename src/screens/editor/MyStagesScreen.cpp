#include "screens/editor/MyStagesScreen.h"

#include "editor/UserChallenge.h"
#include "editor/UserCreatedChallenges.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ButtonColors.h"
#include "screens/editor/ChallengeRoomsView.h"
#include "screens/editor/LevelEditorScreen.h"
#include "screens/editor/TableFromAbove.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/BeginAtLeft.h"

#include <algorithm>

DESCRIBED(MyStageCard)
DESCRIBED(MyStagesScreen)

// ---- A card ----

void MyStageCard::ListOperations(OperationList& list) {
    list.Add("Play", &MyStageCard::Play);
    list.Add("Edit", &MyStageCard::Edit);
    list.Add("Delete", &MyStageCard::Delete);
}

void MyStageCard::Init(MyStagesScreen& owner, std::shared_ptr<UserChallenge> challenge) {
    screen = &owner;
    userChallenge = std::move(challenge);
    if (table) {
        table->Show(userChallenge->Position());
        table->SetCloth(userChallenge->room().cloth);
    }
    UITools::ChangeText(nameLabel, userChallenge->GetStageName());
    const int balls = userChallenge->Position().numberOfPlayableBalls(),
              points = userChallenge->Position().maxScore().score;
    const auto counted = [](int count, const char* one, const char* several) {
        return Loc::Format(Loc::StrPlural(one, count, several), count).ToTitle();
    };
    Loc::ChangeText(stateLabel, userChallenge->isPublished() ? L10N("Published")
                                : balls == 0
                                    ? L10N("Nothing to pot")
                                    : Loc::Format("max score: {0}, {1}", counted(points, "{0} pt", "{0} pts"),
                                                  counted(balls, "{0} ball", "{0} balls"))
                                          .ToTitle());
    UITools::SetActive(clearedParts, userChallenge->isCleared());
    if (playButton) playButton->SetEnabled(balls > 0);
}

void MyStageCard::Play() { LevelEditorScreen::Play(userChallenge); }
void MyStageCard::Edit() { LevelEditorScreen::Open(userChallenge); }

void MyStageCard::Delete() {
    BrisaDialog::instance()->ShowYesNo(
        L10N("delete it?").ToTitle(),
        Loc::Format("\"{0}\" will be gone for good.", userChallenge->GetStageName()), L10N("Delete"),
        L10N("Keep"), [list = screen, challenge = userChallenge](bool isYes) {
            NavigationManager::instance()->Pop();
            if (!isYes) return;
            UserCreatedChallenges::instance()->Delete(*challenge);
            if (list) list->Init();
        });
    BrisaDialog::instance()->MakeNoTheWayOn();
}

// ---- All of them ----

void MyStagesScreen::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("AddNew", &MyStagesScreen::AddNew);
}

// The way back to it when the stages of others were opened from here.
void MyStagesScreen::Open() {
    NavigationManager& screens = *NavigationManager::instance();
    if (auto* screen = screens.GetObject<MyStagesScreen>()) screens.GoToOrPush(&screen->Owner());
}

void MyStagesScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    Init();
    Start(BeginAtLeft(cards, scrollView, 24));
}

// The latest comes first.
void MyStagesScreen::Init() {
    auto stages = UserCreatedChallenges::instance()->All();
    std::ranges::reverse(stages);
    cards.ClearPool(false);
    for (const auto& stage : stages)
        if (auto* card = cards.NextElement<MyStageCard>()) card->Init(*this, stage);
    cards.HideUnused();
    UITools::SetActive(emptyParts, stages.empty());
}

void MyStagesScreen::AddNew() { ChallengeRoomsView::Open(); }
