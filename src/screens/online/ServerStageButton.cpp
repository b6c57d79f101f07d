/*
 * Fills one card of a challenge list and fetches its picture only when the card is needed on
 * screen. Init gives the card a challenge and writes the texts at once; OnFrame then watches the
 * card's position and calls ShowPicture a single time. Texts combine the server's copy of the
 * challenge with what ServerChallenges knows of the player's own runs, which may be nothing. Cards
 * are reused for other challenges, so answers that come late are checked against the challenge
 * shown by then.
 */
#include "screens/online/ServerStageButton.h"

#include "backend/challenges/ServerChallenge.h"
#include "editor/ChallengeRoomsDB.h"
#include "engine/core/Operations.h"
#include "engine/text/Dates.h"
#include "engine/text/Numbers.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/core/AppVersioning.h"
#include "foundation/core/GameConstants.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "play/stages/PoolChallenges.h"
#include "screens/online/ServerChallengeScreen.h"
#include "screens/social/LeaderboardEntry.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIRemoteImage.h"

#include <algorithm>
#include <cmath>

DESCRIBED(ServerStageButton)

void ServerStageButton::ListOperations(OperationList& list) {
    list.Add("OnView", &ServerStageButton::OnView);
}

void ServerStageButton::OnView() {
    if (challenge)
        ServerChallengeScreen::Open(
            *ServerChallenges::instance()->GetOrCreateBackendForChallenge(*challenge));
}

void ServerStageButton::Init(std::shared_ptr<Body> shown,
                             ServerChallengesScreenshotsManager* screenshotManager) {
    challenge = std::move(shown);
    pictures = screenshotManager;
    // Letting go of the request cancels a picture still queued for the card's former challenge.
    // Together with the cleared flag this makes OnFrame start afresh for the new one.
    picture = nullptr;
    isPictureShown = false;
    if (remoteImage) remoteImage->Init();
    ShowTexts();
}

void ServerStageButton::Refresh() {
    if (!challenge) return;
    // Takes the newer copy if the backend has one. The picture is left alone, so coming back to a
    // list does not draw every table again.
    if (const auto known = ServerChallenges::instance()->GetBackendForChallenge(*challenge))
        challenge = known->Data().serverChallenge;
    ShowTexts();
}

void ServerStageButton::ShowTexts() {
    const Body& body = *challenge;
    const std::string creator = ForeignText(body.creator_name.value_or(""), 32);
    UITools::ChangeText(titleLabel, ForeignText(body.title.value_or(""), 40));
    Loc::ChangeText(creatorLabel,
                    creator.empty() ? Loc::Format("by {0}", body.creator) : Loc::StrNotLoc(creator));
    UITools::SetActive(createdDateLabel, body.created_date > 0);
    UITools::ChangeText(createdDateLabel,
                        Text::Date(FromUnixSeconds(std::max<int64_t>(0, body.created_date)), "dd.MM.yyyy"));
    const auto* country = GameConstants::Instance().CountryForName(body.creator_country.value_or(""));
    UITools::SetActive(flagSprite, country != nullptr);
    if (country) GameConstants::Instance().SetFlag(flagSprite.Get(), country->flag);
    if (avatar) avatar->ShowUrlOrSprite(ForeignPictureUrl(body.creator_avatar_url.value_or("")), "");
    // The rating is the sum divided by the count: a sum of 7 from 2 ratings gives 3.5. The lower
    // bound of 1 keeps a challenge without ratings from dividing by zero.
    SetDifficultyRating(static_cast<float>(body.difficulty_rating_long) /
                            static_cast<float>(std::max<int64_t>(1, body.difficulty_ratings_count)),
                        body.difficulty_ratings_count);
    Loc::ChangeText(maxScoreLabel, Loc::Format("max score: {0}", body.max_challenge_score).ToTitle());

    const auto known = ServerChallenges::instance()->GetBackendForChallenge(body);
    const bool isPlayed = known && known->Data().stats && known->Data().stats->timesPlayed >= 1;
    const auto you = [](bool isTrue) { return isTrue ? L10N("[FFFF00], you[-]") : Loc::Empty(); };
    Loc::ChangeText(playersLabel,
                    Loc::Format("players: {0} {1}", body.download_count, you(isPlayed)).ToSentence());
    // isPlayed is tested first because it also proves that known is not null; a like is therefore
    // marked only for a challenge the player has played.
    Loc::ChangeText(
        likesLabel,
        Loc::Format("likes: {0} {1}", body.likes, you(isPlayed && known->Data().isLiked)).ToSentence());
    SetLeaderboard(known.get());
}

void ServerStageButton::SetDifficultyRating(float rating, int64_t numberOfRatings) {
    // The name comes from the rounded rating, while the bar keeps the fraction. In the default
    // rounding mode halves go to the even number, so 3.5 looks up 4 and 2.5 looks up 2; the bar
    // for 3.5 is filled to 0.7.
    const auto* difficulty = ChallengeRoomsDB::instance()->GetDifficultyForRating(
        static_cast<int>(std::nearbyint(std::clamp(rating, 0.0f, 99.0f))));
    if (!difficulty) return;
    const bool isRated = numberOfRatings > 0;
    Loc::ChangeText(difficultyRatingLabel,
                    isRated ? L10N(difficulty->displayName).ToUpper() : Loc::StrNotLoc("?"));
    UITools::ChangeStyle(Ref<Widget>(difficultyRatingLabel.Get()),
                         isRated ? difficulty->styleName : "Text.Second");
    Loc::ChangeText(numberOfPlayersRated,
                    isRated ? Loc::Format(Loc::StrPlural("{0} Rating", numberOfRatings, "{0} Ratings"),
                                          KoruFormat::FormatScore(numberOfRatings))
                            : Loc::Empty());
    UITools::SetFill(difficultyBar, std::clamp(rating / 5, 0.0f, 1.0f));
}

// The best, and the player's own place or the second.
void ServerStageButton::SetLeaderboard(const ServerChallenge* known) {
    const auto& list = challenge->leaderboards;
    const std::string own = KoruServerRequestsBackend::instance()->cachedPlayerId();
    const auto mine = std::ranges::find_if(
        list, [&](const auto& entry) { return !own.empty() && entry->player_id == own; });
    const int me = mine == list.end() ? -1 : static_cast<int>(mine - list.begin());
    UITools::SetActive(firstToPassLabel, list.empty());
    UITools::SetActive(leaderboardsContainer, !list.empty());
    const auto show = [&](const Ref<Label>& label, int place) {
        const bool isThere = place < static_cast<int>(list.size());
        UITools::SetActive(label, isThere);
        if (!isThere) return;
        const auto& entry = *list[static_cast<size_t>(place)];
        const auto player = LeaderboardsAdapter::ServerChallengeLeaderboard::CreateRanking(entry, place);
        UITools::ChangeText(label, std::to_string(place + 1) + "  " +
                                       LeaderboardEntry::NameOf(*player, place == me) + "  " +
                                       std::to_string(entry.playerinfo ? entry.playerinfo->score1 : 0));
        UITools::ChangeStyle(Ref<Widget>(label.Get()), place == me ? "Text.Accent" : "Text.Second");
    };
    show(firstPlayer, 0);
    // A player at index 4 gives the rows 1 and 5. One who leads (0) or is not listed (-1) gives
    // the rows 1 and 2, and a row beyond the end of the list is hidden.
    show(secondPlayer, me > 0 ? me : 1);
    // With an empty list the known runs are withheld, which hides both the player's standing and
    // the status below.
    SetMyStanding(list.empty() ? nullptr : known, me);
}

// Picks one line by rank: a place in the list comes before a full completion, and that before the
// number of tries. place counts from 0 and is -1 for a player who is not listed.
void ServerStageButton::SetMyStanding(const ServerChallenge* known, int place) {
    const int plays = known && known->Data().stats ? known->Data().stats->timesPlayed : 0;
    UITools::SetActive(myStatContainer, place >= 0 || plays > 0);
    UITools::ChangeStyle(Ref<Widget>(myStatLabel.Get()), place == 0 ? "Text.Accent" : "Text");
    if (place >= 0)
        Loc::ChangeText(myStatLabel,
                        Loc::Format("{0:index_of_place} place!", Loc::GetOrdinalNumber(place + 1)).ToTitle());
    else if (plays > 0 && known->completedPercentFloat() == 1)
        Loc::ChangeText(
            myStatLabel,
            Loc::Format("[00FF00]{0}[-]", Loc::Format("{0} complete!", known->completedPercent()).ToTitle()));
    else if (plays > 0)
        Loc::ChangeText(myStatLabel, Loc::Format(Loc::StrPlural("{0} try, {1} complete!", plays,
                                                                "{0} tries, {1} complete!"),
                                                 plays, known->completedPercent())
                                         .ToTitle());
    const bool wasPlaced = known && known->Data().isBestPositionSet;
    // Both positions count from 0. A best of 1 and a present place of 4 give 3 places down; a
    // place equal to the best or better hides the status. Whoever was placed before and is now
    // missing from the list is told so instead.
    const int down = wasPlaced ? place - known->Data().bestPosition : 0;
    UITools::SetActive(statusContainer, wasPlaced && (place < 0 || down > 0));
    Loc::ChangeText(
        statusLabel,
        place < 0 ? L10N("out Of lead").ToTitle()
                  : Loc::Format(Loc::StrPlural("{0} place down", down, "{0} places down"), down).ToTitle());
}

// ---- The picture ----

void ServerStageButton::OnFrame(float) {
    if (isPictureShown || !challenge) return;
    const InterfaceRoot* root = InterfaceRoot::Current();
    const auto* card = Get<Widget>();
    if (!root || !card) return;
    const float x = root->GetTransform().PointToLocal(card->WorldCenter()).x;
    // Only the sideways position counts. The card is in view once its edge passes the edge of the
    // root: with a root 1280 wide and a card 300 wide, its centre must be less than 790 from the
    // middle.
    if (std::fabs(x) < (root->Width() + card->Width()) / 2) ShowPicture();
}

// The table itself, unless it needs a newer game: then what its maker's game has seen.
void ServerStageButton::ShowPicture() {
    // Set before anything else so that OnFrame asks once, even if the loading takes many frames or
    // fails.
    isPictureShown = true;
    if (!remoteImage) return;
    const Body& body = *challenge;
    // A missing or unreadable version counts as 0 and so never asks for a newer game. Without a
    // screenshot manager the stored picture is used as well.
    if (AppVersioning::AppVersion() < Text::ToInt(body.version.value_or("")).value_or(0) || !pictures) {
        const std::string shareable = body.screenshot_url_shareable.value_or("");
        // The shareable picture is preferred and read as plain bytes. For the other one the format
        // "byte64" also means bytes, and every other format is read as Base64.
        remoteImage->encodingType = shareable.empty() && body.image_format != "byte64"
                                        ? UIRemoteImage::EncodingType::Base64
                                        : UIRemoteImage::EncodingType::Bytes;
        return remoteImage->Init(shareable.empty() ? body.screenshot_url.value_or("") : shareable);
    }
    const auto known = ServerChallenges::instance()->GetOrCreateBackendForChallenge(body);
    known->LoadChallengeData([self = Ref(this), asked = body.challenge_id](std::shared_ptr<Challenge> table) {
        // By the time the data arrives the card may be gone, or may show another challenge after a
        // new Init; the id kept from the time of asking tells the two apart.
        if (!self || self->challenge->challenge_id != asked || !self->pictures) return;
        if (!table) return self->remoteImage->ShowRetry();
        // The manager holds the request weakly, so this member is what keeps it in the queue until
        // its turn.
        self->picture =
            self->pictures->AddRequest(table, table->arenaIndex, [self](std::shared_ptr<Texture> taken) {
                if (self) self->remoteImage->OnTextureCaptureComplete(std::move(taken));
            });
    });
}
