/*
 * Shows one online event with its texts, price, info pages, messages, goals and best runs, and
 * starts a match in it. Open stores the event before it pushes the screen, because OnEnabled fills
 * the page from that member. A still picture of the table and a replayed run share displayTexture:
 * ShowTable puts the picture there, ShowReplay lets the menu's match starter play a requested
 * record into it, and HideReplay undoes that. HideReplay runs when the screen is disabled and
 * before a match begins, since the replay occupies the menu's starter and camera. Play and
 * ShowEnergy are static because the rows of the events list use them too.
 */
#include "screens/online/OnlineEventScreen.h"

#include "backend/events/OnlineEvent.h"
#include "base/Log.h"
#include "cues/PoolCueConfig.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruRequestLimitter.h"
#include "match/recording/RecMatch.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/SnookerSounds.h"
#include "play/stages/PoolChallenges.h"
#include "play/stages/StageEnergy.h"
#include "screens/career/StageGoals.h"
#include "screens/energy/EnergyDialog.h"
#include "screens/online/OnlineEventsProfileDialog.h"
#include "screens/online/PageRow.h"
#include "screens/online/ReplayDownload.h"
#include "screens/online/RunsList.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIRemoteImage.h"
#include "ui/widgets/UITexture.h"

#include <algorithm>

DESCRIBED(OnlineEventTopInfoButton)
DESCRIBED(OnlineEventInfoPanel)
DESCRIBED(OnlineEventCommentItem)
DESCRIBED(OnlineEventScreen)

// ---- What it tells ----

void OnlineEventTopInfoButton::ListOperations(OperationList& list) {
    list.Add("OpenInfo", &OnlineEventTopInfoButton::Click);
}

// The address stays plain text here and becomes a link when Click runs. A missing address or text
// turns into an empty string.
void OnlineEventTopInfoButton::Init(const ProtoModels::OnlineEvent::ButtonList& button) {
    url = button.url.value_or("");
    Loc::ChangeText(buttonLabel, L10N(button.text.value_or("")));
}

void OnlineEventInfoPanel::Init(const ProtoModels::OnlineEvent::InfoPanel& definition) {
    Loc::ChangeText(topLabel, L10N(definition.title.value_or("")));
    Loc::ChangeText(mainLabel, L10N(definition.main.value_or("")));
    Loc::ChangeText(bottomLabel, L10N(definition.footer.value_or("")));
    const std::string picture = definition.imageUrl.value_or("");
    // A panel can be filled again for another definition, so the background is hidden when there
    // is no picture, or the former one would remain.
    UITools::SetActive(bckTexture, !picture.empty());
    if (bckTexture && !picture.empty()) bckTexture->Init(picture);
    buttons.ClearPool(false);
    for (const auto& button : definition.buttonList) {
        // Two buttons at most: with three in the list, the third round finds usedCount() at 2 and
        // stops, and the third is dropped.
        if (buttons.usedCount() == 2) break;
        if (auto* shown = buttons.NextElement<OnlineEventTopInfoButton>()) shown->Init(*button);
    }
    buttons.HideUnused();
}

void OnlineEventCommentItem::ListOperations(OperationList& list) {
    list.Add("OpenLink", &OnlineEventCommentItem::OnClick);
}

// Fills the row from one message and keeps that message in the link for a later tap. The name
// comes from outside, so it passes through ForeignText, and what is left of it decides whether the
// message counts as one about a player.
void OnlineEventCommentItem::Init(std::shared_ptr<ProtoModels::OnlineEvent::EventMessage> shown) {
    const std::string name = ForeignText(shown->promoted_player_name.value_or(""), 32);
    UITools::SetActive(promotedPlayerName, !name.empty());
    UITools::ChangeText(promotedPlayerName, name);
    Loc::ChangeText(messageTitle, L10N(shown->title.value_or("")));
    Loc::ChangeText(messageText, L10N(shown->message.value_or("")));
    // The picture follows the name, not whichever image exists: with a name it is the promoted
    // player's, even if that one is missing, and without a name it is the sender's.
    const auto& picture = name.empty() ? shown->sender_image : shown->promoted_player_image;
    if (playerAvatar) playerAvatar->ShowUrlOrSprite(ForeignPictureUrl(picture.value_or("")), "");
    link = KoruUrlLink(shown->open_link.value_or(""));
    // This comes after the assignment above, which replaces the whole link and would wipe a
    // message set earlier. It is also the last use of the parameter, which the move leaves empty.
    link.contextMessage = std::move(shown);
    UITools::SetActive(bottomLabel, link.isValid());
    Loc::ChangeText(bottomLabel, L10N(link.isReplay() ? "tap to replay!" : "tap to open!").ToSentence());
}

void OnlineEventCommentItem::OnClick() {
    if (link.isValid()) link.Open();
}

// ---- The screen ----

void OnlineEventScreen::ListOperations(OperationList& list) {
    list.Add("OnPlay", &OnlineEventScreen::OnPlay);
    UILayer::ListOperations(list);
}

// Logs first, because the move empties the parameter. The event must be in place before Push,
// since OnEnabled does nothing without one.
void OnlineEventScreen::Open(std::shared_ptr<OnlineEvent> event) {
    auto* screen = NavigationManager::instance()->GetObject<OnlineEventScreen>();
    if (!screen) return;
    Log::Info("Online Event id: " + event->eventId());
    screen->onlineEvent = std::move(event);
    NavigationManager::instance()->Push(screen, true);
}

// Reads everything from the event again whenever the screen is enabled, so the score and the play
// button are right after a match as well.
void OnlineEventScreen::OnEnabled() {
    if (!onlineEvent) return;
    Loc::ChangeText(title, onlineEvent->GetL10NStageName());
    Loc::ChangeText(descriptionLabel, onlineEvent->L10NTagline());
    UITools::SetActive(playButton, onlineEvent->IsOpen() && onlineEvent->CanBePlayed());
    const OnlineEvent::Score best = onlineEvent->GetScore();
    // An ended event says so even to a player with a score. Otherwise a score of 120 with score2
    // at 95 reads as 120 points and a time of 95 seconds, and without a score the line is empty.
    Loc::ChangeText(stateLabel,
                    onlineEvent->isEnded() ? L10N("ended").ToTitle()
                    : best.score > 0
                        ? Loc::Format("Your best score: [ffff00]{0}pts {1}[-]", best.score,
                                      KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(best.score2)))
                        : Loc::Empty());
    ShowEnergy(*onlineEvent, energyLabel, energy);
    ShowTopPanel();
    ShowMessages();
    ShowTable();
    const auto challenge = onlineEvent->GetChallenge();
    if (achievements && challenge) achievements->Init(challenge->challenges, {}, nullptr);
    // An event without a challenge, or with one that sets no goals, has nothing for this page, so
    // its tab goes away.
    UITools::SetActive(achievementsTab, challenge && !challenge->challenges.empty());
    for (const auto& tab : {runsTab, achievementsTab, commentsTab})
        if (tab) tab->onSelected = [this](UITabButton& chosen) { SelectPage(&chosen); };
    SelectPage(runsTab);
    if (!leaderboard) return;
    // Set before Show, so that the handler is there however early the list reports its runs.
    leaderboard->onRunsToWatch = [this](const auto& replayIds) { ShowReplay(replayIds); };
    leaderboard->Show(onlineEvent, [this](auto ranking, const std::string& rankName) {
        const std::string replayId = ranking->replayId.value_or("");
        // A run without a recording can't be watched, so a tap on it opens the player's profile
        // instead. The others go to the download together with the event and its challenge.
        if (replayId.empty()) return OnlineEventsProfileDialog::Show(*ranking);
        ReplayDownload::Open({replayId, onlineEvent->eventId(), 0, ranking, onlineEvent,
                              onlineEvent->GetChallenge(), rankName});
    });
}

void OnlineEventScreen::ShowTable() {
    if (auto* menu = MenuSceneController::instance())
        menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, true);
    auto* pictures = Get<ServerChallengesScreenshotsManager>();
    // Hidden until the picture arrives, so that an earlier event's table or the last frame of a
    // replay does not stand here meanwhile. Without a challenge there is no table to take a
    // picture of, and it stays hidden.
    UITools::SetActive(displayTexture, false);
    if (!pictures || !onlineEvent->GetChallenge()) return;
    picture = pictures->AddRequest(onlineEvent->GetChallenge(), onlineEvent->ArenaIndex(),
                                   [this](std::shared_ptr<Texture> taken) {
                                       if (displayTexture) displayTexture->SetMainTexture(std::move(taken));
                                       UITools::SetActive(displayTexture, true);
                                   });
}

// One of the best runs goes on where the picture was.
void OnlineEventScreen::ShowReplay(const std::vector<std::string>& replayIds) {
    if (!IsActive() || !onlineEvent->GetChallenge()) return; // he plays already
    // One run at a time: currentRequest blocks a second one while the answer is awaited, and
    // isReplayShown from the start of the replay until HideReplay.
    if (replayIds.empty() || isReplayShown || currentRequest) return;
    currentRequest =
        std::make_shared<LeaderboardDataRequest>(onlineEvent->eventId(), KoruFormat::RandomFrom(replayIds));
    // The screen may be gone when the answer comes, so the Ref is tested before anything is
    // touched. currentRequest is cleared before the other checks, because a leftover request would
    // make ShowReplay refuse later runs. If one of those checks fails, the still picture simply
    // stays.
    currentRequest->onComplete = [self = Ref(this)](ServerRequest& done) {
        const auto record = static_cast<LeaderboardDataRequest&>(done).response();
        if (!self) return;
        self->currentRequest = nullptr;
        MenuSceneController* menu = MenuSceneController::instance();
        if (!menu || !menu->starter->ui || !self->displayTexture || !record) return;
        if (!KoruMatchRec::RecMatch::IsPlayable(*record)) return;
        const auto recording = std::make_shared<KoruMatchRec::RecMatch>();
        recording->record = record;
        recording->challenge = self->onlineEvent->GetChallenge();
        const InterfaceRoot& root = *InterfaceRoot::Current();
        PoolMatchUI& display = *menu->starter->ui;
        self->isReplayShown = true;
        menu->StopCameraController();
        menu->starter->StartGame(KoruMatchRec::RecMatch::ReplayParams(recording));
        // The rectangle is a share of the root's size, not pixels: a texture of 640 by 360 under a
        // root of 1280 by 720 gives 0.5 by 0.5.
        display.SetRectToPerspectiveCamera( // every match begins with the whole screen
            {0, 0, static_cast<float>(self->displayTexture->Width()) / root.Width(),
             static_cast<float>(self->displayTexture->Height()) / root.Height()});
        if (display.perspectiveCamera) {
            self->displayTexture->SetMainTexture(display.perspectiveCamera->target);
            // Noted before OnLateFrame first hands this camera to LookAtTable. HideReplay writes
            // the value back, so the next user of the camera does not inherit the replay's view.
            self->fieldOfViewBefore = display.perspectiveCamera->view.fieldOfView;
        }
        UITools::SetActive(self->displayTexture, true);
    };
    KoruRequestLimitter::instance()->Add(currentRequest);
}

// From where the picture was taken, wherever the match would look from.
void OnlineEventScreen::OnLateFrame(float) {
    const auto* pictures = Get<ServerChallengesScreenshotsManager>();
    // The pointer stays null unless a replay is shown and the screenshots manager exists, so the
    // test below covers both cases. In ordinary frames nothing more happens here.
    const MenuSceneController* menu = isReplayShown && pictures ? MenuSceneController::instance() : nullptr;
    if (!menu || !menu->starter->ui->perspectiveCamera) return;
    pictures->LookAtTable(*menu->starter->ui->perspectiveCamera, *onlineEvent->GetChallenge());
}

// May be called at any time and more than once. OnPlay calls it and OnDisabled may follow: the
// first call resets isReplayShown through the exchange, and the second finds false and leaves the
// starter alone, which by then may serve the real match.
void OnlineEventScreen::HideReplay() {
    // A request still on its way is stopped too, or its answer could start a replay after the
    // screen was left.
    if (currentRequest) KoruRequestLimitter::instance()->StopRequest(currentRequest.get());
    currentRequest = nullptr;
    MenuSceneController* menu =
        std::exchange(isReplayShown, false) ? MenuSceneController::instance() : nullptr;
    if (!menu || !menu->starter || !menu->starter->ui) return; // the game ends
    PoolMatchUI& display = *menu->starter->ui;
    // Stopping takes the ambience along with the sounds of the match, so the ambience is started
    // again afterwards.
    display.sounds->StopAllSounds();
    display.sounds->StartAmbience();
    display.HideAllItems();
    display.SetRectToPerspectiveCamera({0, 0, 1, 1});
    if (display.perspectiveCamera) display.perspectiveCamera->view.fieldOfView = fieldOfViewBefore;
    // Last, because the steps above still work on the display that belongs to the starter.
    menu->starter->DestroyCreatedObjects();
}

// Tabs and pages switch together by comparing with the chosen tab: for commentsTab the three
// comparisons give false, false and true, so one page is open at a time.
void OnlineEventScreen::SelectPage(const Ref<UITabButton>& tab) {
    for (const auto& each : {runsTab, achievementsTab, commentsTab})
        if (each) each->SetTabActive(each == tab);
    UITools::SetActive(runsPage, tab == runsTab);
    UITools::SetActive(achievementsPage, tab == achievementsTab);
    UITools::SetActive(commentsPage, tab == commentsTab);
}

void OnlineEventScreen::ShowTopPanel() {
    if (!infoPanels) return;
    infoPanels->Clear();
    for (const auto& panel : onlineEvent->model->panel)
        if (auto* page = infoPanels->NextPage<OnlineEventInfoPanel>()) page->Init(*panel);
    infoPanels->Show(0);
}

void OnlineEventScreen::ShowMessages() {
    const auto& messages = onlineEvent->eventMessages();
    UITools::SetActive(onlineEventMessagePanel, !messages.empty());
    // The last message stands alone in the panel and appears in the list below as well.
    if (onlineEventMessagePanel && !messages.empty()) onlineEventMessagePanel->Init(messages.back());
    comments.ClearPool(false);
    for (const auto& message : messages)
        if (auto* row = comments.NextElement<OnlineEventCommentItem>()) row->Init(message);
    // Rows are used again: with five from an earlier fill and three messages now, the two left
    // over are hidden here.
    comments.HideUnused();
    UITools::SetActive(noComments, messages.empty());
}

// ---- Playing ----

void OnlineEventScreen::ShowEnergy(const OnlineEvent& event, const Ref<Label>& label,
                                   const Ref<SceneObject>& parts) {
    // The label shows what the cue configuration makes of the event's cost, not the bare cost. It
    // is filled even while energy is free, when the line below hides the parts around it.
    UITools::ChangeText(label, PoolCueConfig::instance()->GetEnergyRequired(event.GetEnergyCost()).endEnergy);
    UITools::SetActive(parts, !EnergyManager::instance()->isFreeEnergy());
}

void OnlineEventScreen::OnPlay() {
    // Comes before Play and happens even if Play then refuses, for example for lack of energy.
    HideReplay();
    if (onlineEvent) Play(*onlineEvent); // afterwards this page tells what the match has changed
}

void OnlineEventScreen::Play(OnlineEvent& event) {
    // Checked here again although the screen hides its button, because the list's rows call this
    // too and let an ended event through to it. Such a call ends quietly.
    if (!event.IsOpen() || !event.CanBePlayed()) return;
    // The keeper may hold nothing. Then the energy check is skipped and the match opens.
    StageEnergy* energy = *StageEnergy::keeper;
    if (energy && !energy->HasEnoughFor(event))
        return EnergyDialog::Show(EnergyDialog::CallerType::OnlineEvents);
    const auto params = event.GetPoolGameParams();
    params->showRecordedStrikes = event.GetChallenge()->shouldShowIntro();
    PoolGameScreen::Open(params);
}
