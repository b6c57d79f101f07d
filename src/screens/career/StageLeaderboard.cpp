#include "screens/career/StageLeaderboard.h"

#include "career/CareerLeaderboard.h"
#include "engine/core/Operations.h"
#include "foundation/localisation/L10NString.h"
#include "people/AvatarDisplay.h"
#include "screens/social/SocialLogin.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/style/UIStyledItem.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIStack.h"

#include <algorithm>

DESCRIBED(StageLeaderboardButton)
DESCRIBED(StageLeaderboardController)

void StageLeaderboardButton::Init(const StageLeadPlayerEntryAdapter& entry) {
    UITools::SetActive(friendDisplay, true);
    UITools::SetActive(inviteDisplay, false);
    UITools::SetActive(mine, entry.isActivePlayer);
    for (int i = 0; i < static_cast<int>(stars.size()); i++)
        UITools::ChangeStyle(stars[static_cast<size_t>(i)],
                             i < entry.stars ? "Star.Active" : "Star.NotActive");
    place = entry.leadPosition();
    ShowPlace(place);
    UITools::ChangeStyle(Ref<Widget>(starLabel.Get()), entry.isActivePlayer ? "Text.Accent" : "Text.Second");
    UITools::ChangeText(name, entry.name);
    Loc::ChangeText(score, entry.amount());
    UITools::ChangeText(timeLabel, entry.challengeScore.secondsPlayedString());
    if (avatarDisplay)
        avatarDisplay->ShowUrlOrSprite(entry.textureUrl,
                                       entry.isActivePlayer ? "portrait-you" : entry.pictureName);
}

void StageLeaderboardButton::InitFree() {
    UITools::SetActive(friendDisplay, false);
    UITools::SetActive(inviteDisplay, true);
    place = -1;
}

void StageLeaderboardButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &StageLeaderboardButton::OnClick);
}

void StageLeaderboardButton::OnClick() {
    if (place < 0) SocialLogin::OpenFriends();
}

void StageLeaderboardButton::ShowPlace(int from0) { UITools::ChangeText(starLabel, from0 + 1); }

void StageLeaderboardController::Show(const CareerLeaderboard& lead) {
    const auto& entries = lead.playerEntries;
    const int mine = lead.activePlayerEntry().leadPosition();
    const int count = std::min(static_cast<int>(entries.size()), maxEntries);
    PlaceRows(false);
    pool.ClearPool(false);
    for (int i = 0; i < count; i++) {
        // The last line is the player's when he stands further below.
        const int place = i == count - 1 ? std::max(i, mine) : i;
        if (auto* row = pool.NextElement<StageLeaderboardButton>())
            row->Init(entries[static_cast<size_t>(place)]);
    }
    for (int i = count; i < minEntries; i++)
        if (auto* row = pool.NextElement<StageLeaderboardButton>()) row->InitFree();
    pool.HideUnused();
    pool.RepositionTable(false);
    Loc::ChangeText(myPlaceLabel,
                    Loc::Format("{0:ordinal_number} place", Loc::GetOrdinalNumber(mine + 1)).ToTitle());
}

void StageLeaderboardController::PlaceRows(bool isReversed) {
    UIStack* rows = pool.parent->Get<UIStack>();
    if (!rows) return;
    rows->reversed = isReversed;
    rows->SetOn(true);
}

void StageLeaderboardController::ShowOvertake(const StageLeadPlayerEntryAdapter& player,
                                              const StageLeadPlayerEntryAdapter& overtaken, int placeBefore) {
    pool.ClearPool(false);
    const auto add = [this](const StageLeadPlayerEntryAdapter& entry, int place) {
        auto* row = pool.NextElement<StageLeaderboardButton>();
        row->Init(entry);
        row->ShowPlace(place);
    };
    add(player, placeBefore);
    add(overtaken, player.leadPosition());
    pool.HideUnused();
    PlaceRows(true);
}

Routine StageLeaderboardController::DoOvertake() {
    constexpr float rest = 0.3f, duration = 0.4f; // seconds
    co_await UIAnimTools::DoWaitRealTime(rest);
    const Ref<SceneObject> player = pool.UsedObjects()[0], other = pool.UsedObjects()[1];
    const Vector3 below = player->transform.LocalPosition(), above = other->transform.LocalPosition();
    pool.parent->Get<UIStack>()->SetOn(false); // it would put them back
    for (const Ref<SceneObject>& row : {player, other}) {
        auto& entry = *row->Get<StageLeaderboardButton>();
        entry.ShowPlace(entry.place);
    }
    const Curve smooth = Curve::EaseInOut(0, 0, 1, 1);
    Start(UIAnimTools::DoMoveFromTo(other, above, below, duration, smooth));
    co_await UIAnimTools::DoMoveFromTo(player, below, above, duration, smooth);
    PlaceRows(false);
}
