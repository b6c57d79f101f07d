/*
 * Shows a player's profile: level, record, ranks, achievements, past games and, for the local
 * player, training bonuses. Open chooses whose data to show, pushes the dialog and calls Fill,
 * which writes the fixed texts, fills the pooled cards and ends on the achievements tab. From then
 * on SetViewType switches between the two views, and the past games are built when their tab is
 * shown or the window changes its size. `data` is shared by all of these, so it has to be set
 * before any of them runs. A negative number of played games means that the record is unknown, and
 * several parts are then replaced by a dash or a note.
 */
#include "screens/menus/MultiplayerProfileDialog.h"

#include "career/TrainingChallenges.h"
#include "career/TrainingTasksManager.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueDefinition.h"
#include "display/PoolGameScreen.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/GameConstants.h"
#include "foundation/core/KoruFormat.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "multiplayer/ProfileDialog.h"
#include "people/AvatarDisplay.h"
#include "people/MultiplayerRankDisplay.h"
#include "profile/GameAchievementsConfig.h"
#include "screens/career/TrainingDetailsScreen.h"
#include "ui/layout/CardGrid.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>
#include <ranges>

DESCRIBED(MultiplayerProfileDialogButton)
DESCRIBED(RankStep)
DESCRIBED(PastGamesDisplayGameItem)
DESCRIBED(MultiplayerProfileExtraStat)
DESCRIBED(MultiplayerProfileDialog)
DESCRIBED(ProfileEntry)

namespace {

using GameStats = ProtoModels::MultiplayerStats::GameStats;

// The order of the checks matters. The first minute counts as now even across midnight; after that
// another date wins over the hours, so at 00:10 a game from 23:50 shows its date. At 15:00 a game
// from 14:20 gives 40 minutes and one from 09:00 gives 6 hours. At 23:00 one from 10:30 is 12
// hours old and shows its time of day.
L10NString WhenPlayed(Ticks played) {
    if (played == 0) return L10N("?");
    const Ticks now = GameClock::Current().LocalNow();
    const TimeSpan ago{now - played};
    if (ago.TotalSeconds() <= 60) return L10N("Just Now");
    if (Text::Date(played, Text::shortDate) != Text::Date(now, Text::shortDate))
        return L10N(Text::Date(played, Text::shortDate));
    if (ago.TotalSeconds() < 3600) return Loc::Format("{0} min ago", ago.Minutes());
    if (ago.Hours() < 12) return Loc::Format("{0} hr ago", ago.Hours());
    return Loc::Format("Today {0}", Text::Date(played, "HH:mm"));
}

// The same disconnect flag reads differently for winner and loser: after a win it was the opponent
// who left. For a loss, the player's own leaving is told before a broken connection.
const char* EndOf(const GameStats& game) {
    if (game.isGameWon) return game.isDisconnect ? "Opponent Left" : "Won";
    if (game.isMyClientExitGameBeforeEnd) return "Left Game";
    return game.isDisconnect ? "Disconnected" : "Lost";
}

} // namespace

void MultiplayerProfileDialogButton::Init(const GameAchievementBase& achievement,
                                          const MultiplayerProfileData& profile) {
    // The goal depends on how often the achievement was reached already, so card and description
    // speak of the next step.
    const int times = profile.NumTimesAchieved(achievement), needed = achievement.NeedAfter(times);
    // Capped at the goal: 130 of 100 reads 100/100.
    const int progress = std::min(profile.AchievementProgress(achievement), needed);
    // Without a further goal, or with a negative progress, the bar is empty and its label blank.
    // This also keeps the division below from a zero.
    const bool showsProgress = needed > 0 && progress >= 0;
    UITools::ChangeSprite(icon, achievement.icon);
    UITools::ChangeStyle(disc, times > 0 ? "Accent" : "Tab.Back");
    UITools::ChangeStyle(Ref<Widget>(icon.Get()), times > 0 ? "Text.OnMain" : "Text.Disabled");
    Loc::ChangeText(nameLabel, L10N(achievement.displayName));
    Loc::ChangeText(descriptionLabel, Loc::Format(L10N(achievement.description), needed));
    // The number appears from the second time on; a single success is told by the colours alone.
    UITools::SetActive(countRound, times > 1);
    UITools::ChangeText(countText, times);
    UITools::SetFill(progressFill,
                     showsProgress ? static_cast<float>(progress) / static_cast<float>(needed) : 0);
    UITools::ChangeText(progressLabel,
                        showsProgress ? std::to_string(progress) + "/" + std::to_string(needed) : "");
}

// `rank` is used as an index into the configured ranks, so it must lie within them. ShowRanks sees
// to that.
void RankStep::Init(int rank, double playersRank, bool isFirst) {
    const auto& ranks = GameAchievementsConfig::instance()->profileRankLevels;
    const int own = static_cast<int>(playersRank);
    // The player's own rank passes its fraction on to the badge, the others a whole number.
    if (badge) badge->Init(rank == own ? playersRank : rank);
    UITools::SetAlpha(Ref<SceneObject>(&badge->Owner()), rank <= own ? 1 : 0.4f);
    Loc::ChangeText(nameLabel, L10N(ranks[static_cast<size_t>(rank)].name));
    UITools::ChangeStyle(Ref<Widget>(nameLabel.Get()), rank == own ? "Text.Accent" : "Text.Second");
    UITools::SetActive(wayBefore, !isFirst);
    // The way leading to this step. For a player at 3.5 the step of rank 3 gives 1.5 and is full,
    // rank 4 gives 0.5 and is half full, and rank 5 gives -0.5 and is empty.
    UITools::SetFill(wayDone, Clamp01(static_cast<float>(playersRank - rank + 1)));
}

// `room` is the width of the list in whole units. It sets the width of the row and decides whether
// the date has a place in it.
void PastGamesDisplayGameItem::Init(const GameStats& game, int room) {
    constexpr int withDate = 640;
    if (Widget* row = Get<Widget>()) row->SetWidth(room);
    UITools::SetActive(dateLabel, room >= withDate);
    Loc::ChangeText(dateLabel, WhenPlayed(game.timeWhenPlayedTicks));
    std::string against = game.opponentName.value_or("");
    // A game of 3 to 2 adds the points after the name. At 0 to 0 the name stands alone, but
    // without a name the points are shown even then, so that the label is not empty.
    if (against.empty() || game.myScore + game.opponentScore > 0) // not all games count points
        against += (against.empty() ? "" : "  ") + std::to_string(game.myScore) + " - " +
                   std::to_string(game.opponentScore);
    UITools::ChangeText(scoreLabel, against);
    // A percentage of zero is put into words.
    Loc::ChangeText(potPercentLabel, game.potPercentage > 0
                                         ? Loc::StrNotLoc(KoruFormat::FormatPercent(game.potPercentage) + "%")
                                         : L10N("No Pots"));
    UITools::SetActive(maxBreakLabel, game.breakMax > 0); // counted at snooker alone
    Loc::ChangeText(maxBreakLabel, Loc::Format(L10N("{0}pts"), game.breakMax));
    Loc::ChangeText(shotsLabel, Loc::Format(Loc::StrPlural("{0} shot", game.attemptedShots, "{0} shots"),
                                            game.attemptedShots));
    Loc::ChangeText(resolutionLabel, L10N(EndOf(game)));
    UITools::ChangeStyle(Ref<Widget>(resolutionLabel.Get()), game.isGameWon ? "Text.Gain" : "Text.Second");
    UITools::ChangeText(coinsLabel, KoruFormat::FormatWinnings(game.coins, 1'000'000, 1000)); // the prize
    if (rankDisplay) rankDisplay->Init(game.opponentLevel);
}

void MultiplayerProfileExtraStat::Init(const L10NString& type, const std::string& value) {
    Loc::ChangeText(typeLabel, Loc::Format("{0}:", type));
    UITools::ChangeText(valueLabel, value);
}

// Puts Open behind the hook in ProfileDialog, so code that goes through the hook can show a
// profile without knowing this class.
void ProfileEntry::OnCreated() { *ProfileDialog::show = &MultiplayerProfileDialog::Open; }

void MultiplayerProfileDialog::ListOperations(OperationList& list) {
    list.Add("OnTrainingPressed", &MultiplayerProfileDialog::OnTrainingPressed);
    list.Add("OnCancel", &MultiplayerProfileDialog::OnCancel);
}

void MultiplayerProfileDialog::OnCreated() {
    if (achievementsTab) achievementsTab->onSelected = [this](auto&) { SetViewType(ViewType::Achievements); };
    if (pastGamesTab) pastGamesTab->onSelected = [this](auto&) { SetViewType(ViewType::PastGames); };
    // The cards get their new size before the table is laid out with it. Past games carry a fixed
    // width and are filled again, but just while they are visible; otherwise opening their tab
    // does it.
    resizing = InterfaceRoot::OnResize().Subscribe([this] {
        CardGrid::FitCards(achievements);
        achievements.RepositionTable(true);
        if (pastGamesView && pastGamesView->IsActive()) ShowPastGames();
    });
}

// A match goes on below it, and so does its result: one whose screen is hidden has ended, and begins anew
// when the player comes back.
void MultiplayerProfileDialog::Open(std::shared_ptr<MultiplayerProfileData> profile) {
    auto* screen = NavigationManager::instance()->GetObject<MultiplayerProfileDialog>();
    if (!screen) return;
    // Read before the push and kept in isOverMatch, because Fill offers no training while a match
    // is open below.
    const bool isInMatch = NavigationManager::instance()->ContainsLayer<PoolGameScreen>();
    screen->isOverMatch = isInMatch;
    UITools::ChangeStyle(screen->cover, isInMatch ? "Cover.Box" : "Cover.Result"); // boards shine through
    // No profile stands for the local player, which is how the menus' header opens the dialog.
    screen->data = profile ? std::move(profile) : std::make_shared<LocalPlayerMultiplayerProfileData>();
    NavigationManager::instance()->Push(&screen->Owner(), isInMatch, true);
    screen->Fill();
}

void MultiplayerProfileDialog::Fill() {
    const MultiplayerProfileData& player = *data;
    if (avatar) avatar->Show(player);
    const double rank = player.rankLevel();
    // The whole part of the rank gives the level, counted from one, and the fraction fills the
    // bar: 6.5 is level 7, half way on.
    UITools::SetFill(rankProgress, static_cast<float>(rank - std::floor(rank)));
    UITools::ChangeText(playerName, player.playerName());
    const GameConstants::Country& country = GameConstants::Instance().CountryForFlag(player.playerFlag());
    const bool isCountryKnown = player.playerFlag() >= 0; // a leaderboard may not tell it
    UITools::SetActive(countryFlag, isCountryKnown);
    UITools::ChangeSprite(countryFlag, country.spriteName);
    const int level = static_cast<int>(rank) + 1;
    Loc::ChangeText(aboutLabel, isCountryKnown
                                    ? Loc::Format("Level {0}, {1}", level, country.L10NCountryName())
                                    : Loc::Format("Level {0}", level));
    UITools::ChangeText(idLabel, player.readeableIdString());
    const bool isRecordKnown = player.numPlayedGames() >= 0; // not of those from a leaderboard
    const int played = player.numPlayedGames();
    const int64_t cups = player.multiplayerCupsCollected();
    UITools::ChangeText(playedLabel, isRecordKnown ? KoruFormat::FormatScore(played) : "-");
    Loc::ChangeText(playedTitle, Loc::StrPlural("room match", played, "room matches"));
    UITools::ChangeText(wonLabel, isRecordKnown ? KoruFormat::FormatScore(player.numWins()) : "-");
    // The percentage is left out when no game was played or the number is unknown, as there is
    // nothing to take a share of.
    Loc::ChangeText(wonTitle, player.numPlayedGames() > 0
                                  ? Loc::Format("won, {0}%", KoruFormat::FormatPercent(player.winPercent()))
                                  : L10N("won"));
    UITools::ChangeText(cupsLabel, isRecordKnown ? KoruFormat::FormatScore(cups) : "-");
    Loc::ChangeText(cupsTitle, Loc::StrPlural("cup", cups, "cups"));
    UITools::ChangeText(coinsLabel, KoruFormat::FormatPriceLong(player.totalCoinsWon()));
    ShowRanks(rank);

    // Cards are reused from the profile shown before. Those beyond the number of achievements are
    // hidden afterwards, and the sizes are fitted once the set is complete.
    achievements.ClearPool(false);
    for (const GameAchievementBase& achievement : GameAchievementsConfig::instance()->achievements)
        if (auto* card = achievements.NextElement<MultiplayerProfileDialogButton>())
            card->Init(achievement, player);
    achievements.HideUnused();
    CardGrid::FitCards(achievements);
    // Training is offered for the player himself, outside a match, and while there is a challenge
    // to train for.
    UITools::SetActive(trainButton,
                       player.isLocalPlayer() && !isOverMatch &&
                           TrainingChallenges::instance()->CurrentTrainingChallenge() != nullptr);
    ShowTraining();
    SetViewType(ViewType::Achievements);
}

void MultiplayerProfileDialog::ShowTraining() {
    // Cleared before the check, so that lines of the local player do not remain when someone else
    // is shown next.
    extraStats.ClearPool(true);
    UITools::SetActive(training, data->isLocalPlayer());
    if (!data->isLocalPlayer()) return;
    for (const auto& [property] : PoolCueConfig::instance()->displayProperties)
        if (auto* line = extraStats.NextElement<MultiplayerProfileExtraStat>())
            line->Init(PoolCueDefinition::GetPropertyName(property).ToSentence(),
                       KoruFormat::FormatExtraStatsFill(
                           TrainingTasksManager::instance()->GetStatsBonusValueForProperty(property) / 100));
}

// Shows a section of the ranks around the player's own, with one rank before it where possible.
// With 10 ranks and 4 steps, a rank of 5.3 gives 4 to 7; a rank of 0.5 begins at 0, and the top
// rank 9 gives 6 to 9, as the section may not run past the end.
void MultiplayerProfileDialog::ShowRanks(double rank) {
    const auto& ranks = GameAchievementsConfig::instance()->profileRankLevels;
    const int count = static_cast<int>(ranks.size()), shown = static_cast<int>(rankSteps.size());
    // A rank beyond the list counts as the last one. An empty list gives -1, which the check
    // further down catches.
    const int own = std::min(static_cast<int>(rank), count - 1);
    const int first = std::clamp(own - 1, 0, std::max(0, count - shown));
    // Bounded by both numbers, so neither the steps nor the ranks are read past their end. The
    // first step gets no line leading to it.
    for (int i = 0; i < std::min(shown, count); i++)
        if (const auto& step = rankSteps[static_cast<size_t>(i)]) step->Init(first + i, rank, i == 0);
    // At the top rank there is nothing left to reach.
    if (own < 0 || own + 1 >= count) return UITools::ClearText(nextRankLabel);
    // The missing part of the rank times the experience this rank takes: at 5.25 with 200 it is
    // 0.75 * 200 = 150. Rounded up, so that a small rest does not read as zero.
    const auto left =
        static_cast<int>(std::ceil((own + 1 - rank) * ranks[static_cast<size_t>(own)].experience));
    Loc::ChangeText(nextRankLabel,
                    Loc::Format("{0} exp to {1}",
                                KoruFormat::FormatScore(left * GameAchievementsConfig::shownExperience),
                                L10N(ranks[static_cast<size_t>(own) + 1].name)));
}

// Sets what is visible for a tab and then scrolls to its beginning. With an unknown record both
// tabs show the note in place of their contents.
void MultiplayerProfileDialog::SetViewType(ViewType viewType) {
    const bool showsGames = viewType == ViewType::PastGames, isRecordKnown = data->numPlayedGames() >= 0;
    UITools::SetActive(achievementsView, !showsGames && isRecordKnown);
    UITools::SetActive(pastGamesView, showsGames);
    UITools::SetActive(noPastGames, !isRecordKnown);
    // The wording is chosen here for both cases. Whether the note about missing matches is really
    // seen is decided by ShowPastGames, once it has counted its rows.
    if (noPastGames)
        Loc::ChangeText(Ref<Label>(noPastGames->Get<Label>()),
                        isRecordKnown ? L10N("No match for a prize yet.")
                                      : L10N("You hear more about each other when you meet at a table."));
    if (achievementsTab) achievementsTab->SetTabActive(!showsGames);
    if (pastGamesTab) pastGamesTab->SetTabActive(showsGames);
    // Has to come before ShowPastGames, which would switch the note by the number of rows alone.
    if (!isRecordKnown) return;
    if (showsGames) return ShowPastGames();
    // The scroll aligns to the first card, so there must be one.
    if (achievements.usedCount() > 0)
        Start(UITools::DoAlignToLeftOnScroll(achievements.UsedObjects().front()->Get<Widget>(),
                                             achievementsView, 20, 4));
}

// Also called on a change of the window's size, so it reads the width and fills all rows again
// each time.
void MultiplayerProfileDialog::ShowPastGames() {
    const auto stats = data->stats();
    // The width read next is correct only after the layout has run, and each row takes its own
    // width from it.
    pastGamesView->GetPanel().RefreshNow(); // it may have been shown only now
    const int room = static_cast<int>(pastGamesView->GetPanel().LocalRect().width);
    pastGames.ClearPool(false);
    // Walked from the end, so the last entry of the list stands on top. Without stats no row is
    // made, and the note below appears.
    if (stats)
        for (const auto& game : stats->games | std::views::reverse)
            if (auto* row = pastGames.NextElement<PastGamesDisplayGameItem>()) row->Init(*game, room);
    pastGames.HideUnused();
    // Replaces what SetViewType had set, now that the number of rows is known.
    UITools::SetActive(noPastGames, pastGames.usedCount() == 0);
    if (pastGames.usedCount() > 0)
        Start(UITools::DoAlignToTopOnScroll(pastGames.UsedObjects().front()->Get<Widget>(), pastGamesView,
                                            -12, 4));
}

void MultiplayerProfileDialog::OnTrainingPressed() {
    // Closed first, so that the training screen does not lie on top of the profile.
    NavigationManager::instance()->Pop();
    TrainingDetailsScreen::Open();
}

void MultiplayerProfileDialog::OnCancel() { NavigationManager::instance()->Pop(); }
