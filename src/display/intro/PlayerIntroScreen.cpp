/*
 * Plays the camera ride that introduces the opponent before a match. ShowWithoutChangingScreen
 * fills the labels, picks a sign, lays out the cues and starts DoShow, which waits for the ride
 * and passes to DoLeave and then CloseScreen. SkipIntro takes a shorter way to the same end.
 * Meanwhile OnLateFrame copies the intro camera's view to the match's own camera. What was changed
 * on the table is put back in OnDisabled, so both CloseScreen and Hide just deactivate the owner.
 */
#include "display/intro/PlayerIntroScreen.h"

#include "ai/CareerPoolAIPlayer.h"
#include "ai/PoolAIPlayers.h"
#include "cameras/CameraBinder.h"
#include "career/CityDefinition.h"
#include "cues/CueModelCustomization.h"
#include "cues/PoolCueConfig.h"
#include "display/intro/PlayerLogoAnimation.h"
#include "display/seats/PlayerSeats.h"
#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Tween.h"
#include "foundation/core/GameConstants.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <utility>

DESCRIBED(PlayerIntroScreen)

void PlayerIntroScreen::ListOperations(OperationList& list) {
    list.Add("SkipIntro", &PlayerIntroScreen::SkipIntro);
}

void PlayerIntroScreen::ShowWithoutChangingScreen(Completion<> whenOver, PoolMatch& match) {
    // Ends an intro that may still run, without telling its callback. It has to come before
    // playerIntro3D is replaced, because the clean-up works on the old one.
    Hide();
    playerIntro3D = GetScene().Find<CamerasPlayerIntro3D>();
    mainPerspectiveCamera = match.ui->perspectiveCamera;
    const PoolGameParams& params = *match.starter->gameParams;
    const auto* sequence =
        playerIntro3D ? playerIntro3D->GetCameraSequence(params.opponentIntro.sequence) : nullptr;
    // With no sequence to play or no camera to show it on, the intro counts as over at once. The
    // callback has not been moved yet, and the owner stays inactive.
    if (!sequence || !mainPerspectiveCamera) return whenOver();
    onComplete = std::move(whenOver);
    Owner().SetActive(true);
    if (NavigationManager* screens = NavigationManager::instance()) screens->ShowTransition("FadeIn", 0, 1);
    ShowPlayer(match);
    ChooseSign(match);
    FitToTable(*playerIntro3D->ways, *match.starter->selectedTableConfig->table);
    PlaceCuesOnTable(match);
    // The last intro leaves these set; with isSkipped still true, SkipIntro would ignore the first
    // tap.
    isLeaving = isSkipped = false;
    Start(DoShow(*sequence));
}

void PlayerIntroScreen::ShowPlayer(const PoolMatch& match) {
    const PoolGameParams& params = *match.starter->gameParams;
    const PoolGameParams::OpponentIntro& intro = params.opponentIntro;
    UITools::ChangeSprite(avatarSprites, params.player2AvatarSprite);
    UITools::ChangeText(bossNameLabel, params.player2Name);
    // Title and flag exclude each other: an opponent with a title shows no flag.
    const bool hasTitle = !intro.title.empty();
    UITools::ChangeText(titleLabel, hasTitle ? L10N(intro.title).ToString() : std::string());
    UITools::SetActive(titleLabel, hasTitle);
    UITools::SetActive(flagSprite, !hasTitle); // bosses are from here
    if (flagSprite) GameConstants::Instance().SetFlag(flagSprite.Get(), params.player2Flag);
    UITools::ChangeText(greetingLabel, intro.greeting.empty() ? "" : L10N(intro.greeting).ToString());
    UITools::SetActive(greeting, !intro.greeting.empty());
    UITools::ChangeText(triviaLabel, intro.trivia.empty() ? "" : L10N(intro.trivia).ToString());
    UITools::SetActive(trivia, !intro.trivia.empty());
}

// His own, else that of his city, else the first one.
void PlayerIntroScreen::ChooseSign(const PoolMatch& match) {
    // An earlier opponent may have left another sign on.
    for (const auto& each : logoAnimations)
        UITools::SetActive(each, false);
    sign = nullptr;
    // The cast gives null when the delegate is not a city. Then there is no boss, sign stays null,
    // and the steps below that ask for it are left out.
    auto* city = dynamic_cast<CityDefinition*>(match.starter->gameParams->matchEventsDelegate);
    const BossDefinition* boss = city ? city->selectedPlayer() : nullptr;
    if (!boss || logoAnimations.empty()) return;
    const std::string& name =
        boss->introAnimationName.empty() ? city->introForCharactersName : boss->introAnimationName;
    const auto named =
        std::ranges::find_if(logoAnimations, [&](const auto& each) { return each->animationName == name; });
    sign = named == logoAnimations.end() ? logoAnimations.front() : *named;
    sign->Init(*boss, true);
}

// Not every computer brings one to its seat.
static const PoolCueDefinition& CueOf(const PoolMatch& match, int seat) {
    const PoolPlayerBase* player = match.GetPlayer(seat);
    // The seat's own cue comes first. An empty seat or a player without a cue gets the career
    // opponent's, and if there is no such opponent, PoolCueConfig decides.
    if (const PoolCueDefinition* own = player ? player->GetUsedCue() : nullptr) return *own;
    const auto* opponent =
        PoolAIPlayers::instance()->GetCareerPoolAIPlayer(match.starter->gameParams->careerPoolPlayerAINameId);
    return opponent ? *opponent->cue() : *PoolCueConfig::instance()->GetCueUsedForNameOrDefault("");
}

void PlayerIntroScreen::PlaceCuesOnTable(const PoolMatch& match) {
    hiddenSeats = GetScene().Find<PlayerSeats>();
    // Seats that were already off are forgotten, or OnDisabled would switch on something the intro
    // did not hide.
    if (hiddenSeats && !hiddenSeats->IsActive()) hiddenSeats = nullptr;
    UITools::SetActive(hiddenSeats, false);
    // The order of cueAttachments matters: the first place gets the cue of seat 0, the next that
    // of seat 1.
    for (int seat = 0; const Ref<SceneObject>& place : playerIntro3D->cueAttachments) {
        UITools::SetActive(place, true);
        place->Get<CueModelCustomization>()->SetCue(CueOf(match, seat++));
        // DoLeave moved the cue away at the end of an earlier intro, so the tween is stopped and
        // set back to its beginning.
        auto* lifting = place->Get<PositionTween>();
        lifting->Stop();
        lifting->Set(lifting->from);
    }
}

void PlayerIntroScreen::RemoveCuesFromTable() {
    for (const Ref<SceneObject>& place : playerIntro3D->cueAttachments)
        UITools::SetActive(place, false);
}

Routine PlayerIntroScreen::DoShow(const CamerasPlayerIntro3D::CameraSequence& sequence) {
    // This routine runs on playerIntro3D, not here. So StopRoutines in SkipIntro leaves the ride
    // going, and OnDisabled has to stop it separately.
    playerIntro3D->Start(playerIntro3D->ShowCameraSequence(sequence));
    UITools::PlayAnimation(characterAnimationIn);
    if (sign) Start(sign->ShowInAnimation());
    const float shortest = sign ? 3 : 0; // seconds
    // The leaving is counted into the ride: with 8 seconds and 0.35 for leaving, it waits 7.65. A
    // sign gets at least 3 seconds, so a ride of 2 seconds with a sign takes 3.35 in all. Without
    // a sign the lower bound of 0 keeps the wait from going negative.
    co_await Seconds{std::max(shortest, sequence.totalDuration() - removeAvatarSecBeforeEnd)};
    co_await DoLeave(removeAvatarSecBeforeEnd);
}

// The view goes on meanwhile.
Routine PlayerIntroScreen::DoLeave(float seconds) {
    // From here on a tap closes the screen instead of starting the leaving again.
    isLeaving = true;
    UITools::PlayAnimation(characterAnimationOut);
    if (sign) Start(sign->ShowOutAnimation());
    for (const Ref<SceneObject>& cue : playerIntro3D->cueAttachments)
        cue->Get<PositionTween>()->Restart();
    co_await Seconds{seconds};
    CloseScreen();
}

void PlayerIntroScreen::OnLateFrame(float) {
    // There is no active camera before the first intro, and then the match's camera is left alone.
    const Camera* shown = playerIntro3D ? playerIntro3D->activeCamera.Get() : nullptr;
    if (shown && mainPerspectiveCamera) CameraBinder::CopyView(*shown, *mainPerspectiveCamera);
}

void PlayerIntroScreen::SkipIntro() {
    // Further taps do nothing, so a second one cannot cut the short leaving below.
    if (std::exchange(isSkipped, true)) return;
    // Without a sign there is nothing worth waiting for, and a leaving already under way is cut
    // short.
    if (!sign || isLeaving) return CloseScreen();
    // Ends DoShow, which would otherwise start a leaving of its own later, and also the sign's way
    // in, which was started on this component.
    StopRoutines();
    Start(DoLeave(0.2f));
}

void PlayerIntroScreen::CloseScreen() {
    // Taken out first and told last: the callback finds the table cleaned up, and whatever it
    // shows next here keeps its own onComplete.
    Completion<> tell = std::move(onComplete);
    Owner().SetActive(false);
    tell();
}

void PlayerIntroScreen::Hide() {
    // Whoever hides the screen from outside gets no callback; CloseScreen is the way that tells.
    onComplete.Clear();
    Owner().SetActive(false);
}

void PlayerIntroScreen::OnDisabled() {
    StopRoutines();
    UITools::StopAnimations(characterAnimationIn, characterAnimationOut);
    // Nothing has been put on the table if no intro was ever prepared.
    if (!playerIntro3D) return;
    playerIntro3D->StopRoutines();
    playerIntro3D->Hide();
    RemoveCuesFromTable();
    UITools::SetActive(hiddenSeats, true);
    // Forgotten, so that another disabling does not switch on seats that someone else has hidden
    // since.
    hiddenSeats = nullptr;
}
