/*
 * Shows one player's seat in a match: name, flag, rank, score, clock, highlight and what he says.
 * Init starts each use and forgets whose turn it was, so the first SetActive jumps to its state
 * and later ones can play the animation between the two. ShowMessage opens the message, and
 * OnFrame counts until it has stood long enough.
 */
#include "display/boards/SeatBoard.h"

#include "display/balls/PottedBallsDisplay.h"
#include "display/boards/PlayerBreakDisplay.h"
#include "display/messages/UIScoreCounter.h"
#include "engine/core/Operations.h"
#include "foundation/core/GameConstants.h"
#include "foundation/core/RealTime.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "multiplayer/ProfileDialog.h"
#include "people/AvatarDisplay.h"
#include "people/MultiplayerRankDisplay.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

DESCRIBED(SeatBoard)

void SeatBoard::ListOperations(OperationList& list) { list.Add("ShowProfile", &SeatBoard::ShowProfile); }

void SeatBoard::Init(const Player& player) {
    playerProfile = player.profile;
    ShowProfileParts(player.hideRank);
    UITools::ChangeText(nameLabel, player.name);
    // SetScore animates where there is a counter, so the counter is put to 0 directly before it.
    if (scoreCounter) scoreCounter->SetScore(0);
    SetScore(0);
    // The profile's flag wins over the one handed in; below 0 the flag is hidden.
    const int flag = player.profile ? player.profile->playerFlag() : player.flag;
    UITools::SetActive(flagSprite, flag >= 0);
    if (flag >= 0) GameConstants::Instance().SetFlag(flagSprite.Get(), flag);
    SetPlayerBreakActive(false);
    HideMessage();
    isActive.reset();
}

void SeatBoard::ShowProfileParts(bool hideRank) const {
    // It takes both a profile and a function set to open it; ShowProfile asks the same again
    // before the call.
    const bool canOpen = playerProfile && *ProfileDialog::show;
    UITools::SetActive(playerProfileButton, canOpen);
    UITools::SetActive(infoText, canOpen);
    UITools::SetActive(multiplayerRankDisplay, playerProfile && !hideRank);
    if (multiplayerRankDisplay && playerProfile && !hideRank)
        multiplayerRankDisplay->Init(playerProfile->rankLevel());
}

void SeatBoard::ShowProfile() {
    if (playerProfile && *ProfileDialog::show) (*ProfileDialog::show)(playerProfile);
}

void SeatBoard::SetActive(bool isPlaying) {
    (isPlaying ? activeStyle : notActiveStyle).Apply();
    // isActive is empty after Init, and an empty one equals neither true nor false, so the first
    // call passes here.
    if (isActive == isPlaying) return;
    const bool isFirst = !isActive;
    isActive = isPlaying;
    UITools::StopAnimations(animateToActive, animateFromActive);
    const auto& change = isPlaying ? animateToActive : animateFromActive;
    if (!change) return;
    if (isFirst || !change->IsActive()) return change->SetToEndState();
    change->Play();
}

void SeatBoard::SetScore(int score) const {
    if (scoreCounter) return scoreCounter->AnimateScore(score);
    UITools::ChangeText(scoreLabel, score);
}

void SeatBoard::SetAvatar(const MatchDisplay::Avatar& avatar) const {
    if (avatarDisplay) avatarDisplay->ShowUrlOrSprite(avatar.imageUrl, avatar.spriteName);
}

void SeatBoard::SetFill(float fill, const std::string& text, Color color) const {
    // Has to be read before the label gets its new text below.
    const bool isNewSecond = timeoutLabel && timeoutLabel->Text() != text;
    UITools::SetFill(fillSprite, fill);
    UITools::SetColor(fillSprite, color);
    UITools::SetActive(timeoutContainer, text != "Inf"); // whoever has all the time needs no number
    UITools::SetColor(timeoutBack, color);
    UITools::ChangeText(timeoutLabel, text);
    // One character rules out "12" and "Inf", which makes comparing as text enough: "0" to "5"
    // play, "6" to "9" do not.
    if (isNewSecond && text.size() == 1 && text <= "5") UITools::PlayAnimation(lastSecondsAnimation);
}

void SeatBoard::SetTimeoutActive(bool active) const { UITools::SetActive(timeoutContainer, active); }

void SeatBoard::SetPlayerBreakActive(bool active) const {
    if (playerBreakDisplay) playerBreakDisplay->SetActive(active);
}

// -- What the player says

void SeatBoard::ShowMessage(const std::string& text) {
    UITools::ChangeText(messageLabel, text);
    UITools::SetActive(messageContainer, true);
    isMessageContainerActive = true;
    // A new message starts the time over, even while the last one still shows.
    messageTime = 0;
    UISounds::Play("place");
}

void SeatBoard::HideMessage() {
    UITools::SetActive(messageContainer, false);
    isMessageContainerActive = false;
    messageTime = 0;
}

void SeatBoard::OnFrame(float) {
    if (!isMessageContainerActive) return;
    // Counts RealTime, not the seconds handed to the frame.
    messageTime += RealTime::deltaTime();
    if (messageTime > messageDuration) HideMessage();
}
