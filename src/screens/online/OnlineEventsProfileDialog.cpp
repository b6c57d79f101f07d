/*
 * Shows in a modal dialog what one player has won and been told, grouped by prize. Open stores the
 * player and pushes the dialog, Retry requests the messages for the stored id, and Init sorts the
 * answer into rows. An empty pid stands for the local player. ShowOnly switches between loading,
 * failure and no result, or clears all three away for the rows.
 */
#include "screens/online/OnlineEventsProfileDialog.h"

#include "engine/core/Operations.h"
#include "engine/text/Dates.h"
#include "engine/text/Numbers.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "screens/online/ReplayDownload.h"
#include "screens/social/LeaderboardEntry.h"
#include "social/FriendProfilesManager.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(OnlineEventsProfileDialogMessage)
DESCRIBED(OnlineEventsProfileDialog)

namespace {

// "2026-12-05T10:00" is "05.12."; empty for what is no date.
std::string DayAndMonth(const std::string& date) {
    // Ten characters are the date without its time. A shorter or empty string is no problem for
    // substr and ends as an empty result when it can't be read as a date.
    const auto day = Text::ToTicks(date.substr(0, 10), "yyyy-MM-dd");
    return day ? Text::Date(*day, "dd.MM.") : "";
}

} // namespace

// ---- One evening ----

void OnlineEventsProfileDialogMessage::ListOperations(OperationList& list) {
    list.Add("PlayReplay", &OnlineEventsProfileDialogMessage::PlayReplay);
}

// The prize decides what the row is. Without one it is a plain message: the ranking is dropped,
// and with it the score, the likes and the replay button. Rows of the same prize get the same
// colorId from the dialog and so the same colours.
void OnlineEventsProfileDialogMessage::Init(const SingleMessage& message, int colorId) {
    const auto prize = message.prize();
    ranking = prize ? message.model->rank_obj : nullptr;
    const std::string date = DayAndMonth(message.model->send_date.value_or(""));
    UITools::SetActive(dateLabel, !date.empty());
    UITools::ChangeText(dateLabel, date);
    prizeString = prize ? prize->L10NName() : Loc::Empty();
    Loc::ChangeText(prizeLabel, prizeString);
    Loc::ChangeText(titleLabel, prize ? L10N(message.title()) : L10N("message").ToUpper());
    UITools::ChangeText(subtitleLabel, message.messageText());
    if (prize)
        for (const auto& item : coloredItems)
            UITools::SetColor(item, SettingsUI::instance()->GetColorForPrize(colorId).colorFront);

    // The time arrives as text. What can't be read shows as "-", and the clamp below keeps odd
    // values in range before they become a time span, so -5 counts as 0 seconds.
    const auto seconds = ranking ? Text::ToDouble(ranking->score2.value_or("")) : std::nullopt;
    UITools::SetActive(scoreLabel, prize.has_value());
    Loc::ChangeText(scoreLabel,
                    ranking ? Loc::Format("{0} pts, {1}", ForeignText(ranking->score.value_or(""), 12),
                                          seconds ? KoruFormat::FormatTimeSpan(
                                                        TimeSpan::FromSeconds(std::clamp(*seconds, 0.0, 1e6)))
                                                  : "-")
                            : Loc::StrNotLoc("-"));
    // Missing or unreadable likes count as 0, which hides their container.
    const int likes = ranking ? Text::ToInt(ranking->replayLikes.value_or("")).value_or(0) : 0;
    UITools::ChangeText(likesLabel, likes);
    UITools::SetActive(likesContainer, likes > 0);
    UITools::SetActive(replayButton, ranking && !ranking->replayId.value_or("").empty());
}

// Called after Init, when the dialog has counted the group. It builds on the kept prize name, not
// on the label, so calling it again does not add a second count. Plain messages have no prize name
// and stay as they are.
void OnlineEventsProfileDialogMessage::SetPrizeCount(int times) {
    if (Loc::IsNullOrEmpty(prizeString)) return;
    Loc::ChangeText(prizeLabel, Loc::Format(Loc::StrPlural("{0} ({1} time)", times, "{0} ({1} times)"),
                                            prizeString, times));
}

void OnlineEventsProfileDialogMessage::PlayReplay() {
    if (!ranking) return;
    // Put together before Pop, so that opening the replay no longer depends on this row. Neither
    // the event nor its challenge is known here, so those parts stay empty.
    const SharedReplay replay{ranking->replayId.value_or(""), "", 0, ranking, nullptr, nullptr};
    NavigationManager::instance()->Pop();
    ReplayDownload::Open(replay);
}

// ---- All of them ----

void OnlineEventsProfileDialog::ListOperations(OperationList& list) {
    list.Add("Retry", &OnlineEventsProfileDialog::Retry);
    list.Add("Dismiss", &OnlineEventsProfileDialog::Dismiss);
}

void OnlineEventsProfileDialog::ShowLocalPlayer() {
    const FriendProfilesManager& known = *FriendProfilesManager::instance();
    Open("", known.PlayerName(), known.myProfileImageUrl());
}

void OnlineEventsProfileDialog::Show(const LeaderboardsAdapter::Ranking& player) {
    const std::string id = player.playerId.value_or("");
    // Somebody in a ranking may be the local player. Comparing the ids lets NameOf treat him as
    // such.
    const std::string& own = KoruServerRequestsBackend::instance()->cachedPlayerId();
    Open(id, LeaderboardEntry::NameOf(player, id == own), ForeignPictureUrl(player.imageUrl.value_or("")));
}

// The player is stored before the dialog is pushed, because Retry takes the id, name and picture
// from these members.
void OnlineEventsProfileDialog::Open(std::string pid, std::string playerName, std::string imageUrl) {
    auto* screen = NavigationManager::instance()->GetObject<OnlineEventsProfileDialog>();
    if (!screen) return;
    screen->pid = std::move(pid);
    screen->playerName = std::move(playerName);
    screen->imageUrl = std::move(imageUrl);
    NavigationManager::instance()->PushModal(&screen->Owner());
}

void OnlineEventsProfileDialog::Dismiss() { NavigationManager::instance()->Pop(); }

void OnlineEventsProfileDialog::ShowOnly(const Ref<SceneObject>& part) {
    // Null hides all three. The test for part matters when one of the three is not set: it would
    // equal a null part and count as chosen.
    for (const auto& each : {loading, retry, noResult})
        UITools::SetActive(each, part && each == part);
    // A notice takes the place of the rows, so they are cleared. With null they are left to Init,
    // which fills them next.
    if (part) messagesPool.ClearPool(true);
}

void OnlineEventsProfileDialog::Retry() {
    UITools::ChangeText(nameLabel, playerName);
    const bool isOwn = pid.empty() || pid == KoruServerRequestsBackend::instance()->cachedPlayerId();
    if (avatarDisplay) avatarDisplay->ShowUrlOrSprite(imageUrl, isOwn ? "portrait-you" : "");
    ShowOnly(loading);
    const auto request = std::make_shared<EventMessagesRequest>();
    const auto onAnswer = [self = Ref(this), asked = pid](ServerRequest& done) {
        // The id was copied when the request went out. If the dialog has since been opened for
        // another player, the late answer is dropped instead of showing under the wrong name.
        if (!self || !self->IsActive() || self->pid != asked) return; // somebody else is shown by now
        const auto answer = done.GetResponse<ProtoModels::MessageList>();
        answer ? self->Init(*answer) : self->ShowOnly(self->retry);
    };
    // An empty pid is not written into the request. The local player's request goes through the
    // backend's own call for that, the others carry their id.
    if (pid.empty()) return KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(request, onAnswer);
    request->SetPid(pid);
    KoruServerRequestsBackend::instance()->ExecuteRequest(request, onAnswer);
}

void OnlineEventsProfileDialog::Init(const ProtoModels::MessageList& answer) {
    using Message = AppServerMessagesManager::SingleMessage;
    std::vector<Message> messages(answer.messages.begin(), answer.messages.end());
    if (messages.empty()) return ShowOnly(noResult);
    // The loop below compares neighbours, so equal prizes must lie together. The stable sort keeps
    // the order of the answer within a prize.
    std::ranges::stable_sort(messages, {}, &Message::prizeSortingId);
    ShowOnly(nullptr);
    messagesPool.ClearPool(false);
    OnlineEventsProfileDialogMessage* firstOfPrize = nullptr;
    std::string prize;
    int times = 0, colorId = 0;
    for (const Message& message : messages) {
        const std::string id = message.prizeSortingId();
        // A new prize closes the group before it. For the ids A, A, B the third round writes 2 on
        // the first A row, starts the count again and moves to colour 1.
        if (firstOfPrize && id != prize) {
            firstOfPrize->SetPrizeCount(times);
            firstOfPrize = nullptr;
            times = 0;
            colorId++;
        }
        auto* row = messagesPool.NextElement<OnlineEventsProfileDialogMessage>();
        // If the pool gives no more rows, the rest is left out, and the count of the last group
        // covers the rows that are shown.
        if (!row) break;
        row->Init(message, colorId);
        if (!firstOfPrize) firstOfPrize = row;
        prize = id;
        times++;
    }
    // No other prize follows the last group, so its count is written here; in the example that is
    // 1 for B.
    if (firstOfPrize) firstOfPrize->SetPrizeCount(times);
    messagesPool.HideUnused();
}
