#include "screens/career/StageLeaderboard.h"

#include "career/CareerLeaderboard.h"
#include "foundation/localisation/L10NString.h"
#include "screens/menus/AvatarDisplay.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(StageLeaderboardButton)
DESCRIBED(StageLeaderboardController)

void StageLeaderboardButton::Init(const StageLeadPlayerEntryAdapter& entry) {
    UITools::SetActive(mine, entry.isActivePlayer);
    UITools::ChangeText(starLabel, entry.leadPosition() + 1);
    UITools::ChangeStyle(Ref<Widget>(starLabel.Get()), entry.isActivePlayer ? "Text.Accent" : "Text.Second");
    UITools::ChangeText(name, entry.name);
    UITools::ChangeText(score, entry.points());
    UITools::ChangeText(timeLabel, entry.challengeScore.secondsPlayedString());
    if (avatarDisplay)
        avatarDisplay->ShowUrlOrSprite(entry.textureUrl,
                                       entry.isActivePlayer ? "portrait-you" : entry.pictureName);
}

void StageLeaderboardController::Show(const CareerLeaderboard& lead) {
    const auto& entries = lead.playerEntries;
    const int mine = lead.activePlayerEntry().leadPosition();
    const int count = std::min(static_cast<int>(entries.size()), maxEntries);
    pool.ClearPool(false);
    for (int i = 0; i < count; i++) {
        // The last line is the player's when he stands further below.
        const int place = i == count - 1 ? std::max(i, mine) : i;
        if (auto* row = pool.NextElement<StageLeaderboardButton>())
            row->Init(entries[static_cast<size_t>(place)]);
    }
    pool.HideUnused();
    pool.RepositionTable(false);
    Loc::ChangeText(myPlaceLabel,
                    Loc::Format("{0:ordinal_number} place", Loc::GetOrdinalNumber(mine + 1)).ToTitle());
}
