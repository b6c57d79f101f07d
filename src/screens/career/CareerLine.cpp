/*
 * Fills in two pieces of the career road: the line between two stages and the gate in front of a
 * group. A line with end points is stretched between them first and then gets its look from the
 * plain form of Init. The gate reads the career through the group's owner, sets its counters and
 * words what is still missing, and goes on to the leader and one rival only where an open group
 * ranks its players. Both show the moment of their last Init, so new progress appears only after
 * another one.
 */
#include "screens/career/CareerLine.h"

#include "career/CareerLeaderboard.h"
#include "career/PlayerCareerStages.h"
#include "people/AvatarDisplay.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(CareerLine)
DESCRIBED(StageGroupLine)

void CareerLine::Init(bool isActive) {
    UITools::SetActive(spriteActive, isActive);
    UITools::SetActive(spriteNotActive, !isActive);
    UITools::SetAlpha(mainLine, isActive ? 1 : 0.25f);
}

void CareerLine::Init(Vector3 from, Vector3 to, bool isActive) {
    UITools::LineLocalSpace(Get<Widget>(), from, to, 5000);
    Init(isActive);
}

void StageGroupLine::Init(const StageGroupDefinition& group) {
    const PlayerCareerStages& career = *group.owner;
    const int stars = career.totalStarsCollected(), cups = career.totalCupsCollected();
    // Clamped at zero because the totals may run past what the gate asks: 12 stars against 10
    // needed leaves 0, not -2, and the branches below take 0 as met.
    const int starsLeft = std::max(group.starsNeeded - stars, 0);
    const int cupsLeft = std::max(group.cupsNeeded - cups, 0);
    UITools::SetActive(lockedParts, group.isLocked());
    UITools::SetActive(openParts, !group.isLocked());
    UITools::ChangeText(label, group.L10NStageGroupName().ToUpper().ToString());
    UITools::ChangeText(starsLabel,
                        std::to_string(group.starsCollected()) + "/" + std::to_string(group.totalStars()));
    // This counter sets the stars of the whole career against the gate's threshold, while the one
    // above counts only within the group.
    UITools::ChangeText(neededStarsLabel, std::to_string(stars) + "/" + std::to_string(group.starsNeeded));
    // Still a pattern here: the number picks singular or plural, and Format puts it in later. With
    // nothing missing no branch below runs, and the label keeps its text.
    const L10NString cupsText = Loc::StrPlural("{0} more Achievement", cupsLeft, "{0} more Achievements");
    if (starsLeft > 0 && cupsLeft > 0)
        Loc::ChangeText(lockedCondition, Loc::Format("Collect {0} and {1} to progress",
                                                     Loc::Format("{0} more Stars", starsLeft),
                                                     Loc::Format(cupsText, cupsLeft)));
    else if (starsLeft > 0)
        Loc::ChangeText(lockedCondition,
                        Loc::Format(Loc::StrPlural("Collect {0} more Star to progress", starsLeft,
                                                   "Collect {0} more Stars to progress"),
                                    starsLeft));
    else if (cupsLeft > 0)
        Loc::ChangeText(lockedCondition,
                        Loc::Format(Loc::StrPlural("Collect {0} more Achievement to progress", cupsLeft,
                                                   "Collect {0} more Achievements to progress"),
                                    cupsLeft));
    UITools::ChangeColor(coloredWidgets, group.color);
    UITools::SetActive(champions, group.usingLeaderboard);
    if (!group.isLocked() && group.usingLeaderboard) ShowChampion(group);
}

// Needs a board with at least one entry, since the first is read straight away.
void StageGroupLine::ShowChampion(const StageGroupDefinition& group) {
    const CareerLeaderboard board(group);
    const auto& entries = board.playerEntries;
    const auto& first = entries.front();
    const auto show = [](const Ref<AvatarDisplay>& picture, const StageLeadPlayerEntryAdapter& entry) {
        if (picture)
            picture->ShowUrlOrSprite(entry.textureUrl,
                                     entry.isActivePlayer ? "portrait-you" : entry.pictureName);
    };
    show(championPicture, first);
    Loc::ChangeText(championLabel, first.isActivePlayer
                                       ? Loc::Format("{0} champion", group.L10NStageGroupName())
                                       : Loc::Format("{0} leads", first.name));
    const auto& player = board.activePlayerEntry();
    // If someone else leads, the second place on the gate goes to the player, but only once he has
    // points. If the player leads, it goes to the next entry, or to nobody when he is alone on the
    // board.
    const auto* other = !first.isActivePlayer ? (player.points() > 0 ? &player : nullptr)
                        : entries.size() > 1  ? &entries[1]
                                              : nullptr;
    UITools::SetActive(otherPicture, other != nullptr);
    UITools::SetActive(otherLabel, other != nullptr);
    if (!other) return;
    show(otherPicture, *other);
    // Positions count from zero, so position 1 is shown as the ordinal of 2.
    Loc::ChangeText(otherLabel, Loc::StrNotLoc(Loc::GetOrdinalNumber(other->leadPosition() + 1)).ToUpper());
}
