#include "screens/match/messages/GameMessages.h"

#include "ui/tools/UITools.h"

DESCRIBED(GameMessages)

void GameMessages::Show(const std::string& title, const std::string& subtitle, const std::string& foul,
                        Conotation conotation, float duration, Completion<> onShowComplete,
                        Completion<> onComplete) {
    Owner().SetActive(true);
    UITools::ChangeTextUpper(titleLabel, title);
    UITools::ChangeTextUpper(subtitleLabel, "- " + subtitle + " -");
    UITools::SetActive(itemsToHide, false);
    (subtitle.empty() ? titleStyle : titleSubtitleStyle).Apply();
    if (!foul.empty()) foulStyle.Apply();
    (conotation == Conotation::Bad ? badStyle : goodStyle).Apply();

    StopRoutines();
    resetable.Reset();
    messages++;
    if (IsActive()) {
        Start(DoShow(conotation, duration, std::move(onShowComplete), std::move(onComplete)));
    } else { // the screen is hidden, but play goes on
        onShowComplete();
        onComplete();
    }
}

Routine GameMessages::DoShow(Conotation conotation, float duration, Completion<> onShowComplete,
                             Completion<> onComplete) {
    const bool isBad = conotation == Conotation::Bad;
    const int message = messages;
    if (const auto& in = isBad ? inAnimationBad : inAnimationGood) co_await in->PlayAndWaitTillOver();
    co_await Seconds{duration};
    onShowComplete();
    if (message != messages) co_return; // it has brought the next one
    if (const auto& out = isBad ? outAnimationBad : outAnimationGood) co_await out->PlayAndWaitTillOver();
    onComplete();
}

void GameMessages::Hide() {
    messages++;
    StopRoutines();
    resetable.Reset();
    Owner().SetActive(false);
}
