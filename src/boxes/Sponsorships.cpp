/*
 * Keeps one offer per room and cue in the player's saved model and pays its task when a match
 * ends. GetSponsorshipsForRoomAndCue advances the room's iteration counter when its time is up,
 * then renews the asked cue's offer if that lags behind, and wraps the first unfinished task in a
 * SponsorshipTask. That object shares ownership of the saved offer and task, so OnTrickshot and
 * OnMatchEnd change the saved records themselves. SponsorshipManager holds requests back until the
 * server time is known, since the renewal is measured by that clock.
 */
#include "boxes/Sponsorships.h"

#include "base/Guid.h"
#include "base/Log.h"
#include "boxes/LootDescription.h"
#include "cues/PoolCueConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <algorithm>
#include <limits>

using Sponsorship = SponsorshipTask::Sponsorship;

// -- A task

L10NString SponsorshipTask::description() const {
    switch (type()) {
    case Type::Win:
        return L10N("Win the game");
    case Type::Finish:
        return L10N("Finish the game");
    case Type::Trickshot:
        // The count goes in twice: once to choose between singular and plural, once to fill the
        // placeholder.
        return Loc::Format(Loc::StrPlural("Pot {0} trick shot", count(), "Pot {0} trick shots"), count());
    default:
        return Loc::Empty();
    }
}

L10NString SponsorshipTask::shortDescription() const {
    switch (type()) {
    case Type::Win:
        return L10N("win").ToTitle();
    case Type::Finish:
        return L10N("finish").ToTitle();
    case Type::Trickshot:
        return Loc::Format(Loc::StrPlural("{0} trick shot", count(), "{0} trick shots"), count()).ToTitle();
    default:
        return Loc::Empty();
    }
}

// Stops counting at the goal: with a count of 1 the first trick shot completes the task and later
// ones change nothing. The reward is left to OnMatchEnd.
void SponsorshipTask::OnTrickshot() {
    if (type() != Type::Trickshot || isCompleted()) return;
    KoruPlayerSettings::instance()->model.Change(*task, [](auto& done) {
        done.countAchieved++;
        done.isTaskCompleted = done.countAchieved >= done.count;
    });
}

// A trick shot task can't be completed here, only paid if OnTrickshot has completed it before. A
// Win task stays open after a lost match and can still be done in a later one.
void SponsorshipTask::OnMatchEnd(bool hasWon, CurrencyType currency) {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (type() == Type::Finish || (type() == Type::Win && hasWon))
        player.model.Change(*task, [](auto& done) { done.isTaskCompleted = true; });
    if (!isCompleted() || isRewardClaimed()) return;
    // Task and offer are marked in the same change and before the money is added, so a further
    // call for this task returns at the check above.
    player.model.Change(*task, [this](auto& paid) { paid.isRewardClaimed = offer->isClaimed = true; });
    player.walletManager->AddCurrency(currency, reward().cost);
}

// -- Offers

namespace {

// Multiplies the base, the factor of the card type and a bonus drawn from the room's range, then
// rounds down: 0.5 * 1.5 * 5 = 3.75 gives 3. Card types other than Epic and Rare take the bronze
// factor. Two calls with the same cue and room can differ because of the draw.
int FindRewardCostForCue(const PoolCueDefinition& cue, const SponsoredRoom& room) {
    const PoolCueConfig& config = cue.config();
    const CollectableCardType rarity = cue.cardDefinition.type;
    const float factor = rarity == CollectableCardType::Epic   ? config.sponsorshipGoldRewardCostMod
                         : rarity == CollectableCardType::Rare ? config.sponsorshipSilverRewardCostMod
                                                               : config.sponsorshipBronzeRewardCostMod;
    const int bonus = Chance::Play().Range(room.bonusForMySeasonCueMin, room.bonusForMySeasonCueMax);
    return MathEx::FloorToInt(config.sponsorshipBaseRewardMod * factor * static_cast<float>(bonus));
}

// As the best room of the cue's season pays. Cues that are older than every room count as being of the first
// one's.
int FindMaximalRewardCostForCue(const PoolCueDefinition& cue, std::span<const SponsoredRoom> rooms) {
    // With sponsoring rooms of seasons 3, 5 and 8, a cue of season 6 is priced by the rooms of 3
    // and 5, and a cue of season 1 by the room of 3 alone. Each of them makes its own draw and the
    // highest wins. The result is 0 when no room sponsors.
    int first = std::numeric_limits<int>::max(), most = 0;
    for (const SponsoredRoom& room : rooms)
        if (room.isGivingSponsorships) first = std::min(first, room.lootBoxSeason);
    for (const SponsoredRoom& room : rooms)
        if (room.isGivingSponsorships && room.lootBoxSeason <= std::max(first, cue.season()))
            most = std::max(most, FindRewardCostForCue(cue, room));
    return most;
}

// Draws from the room's weighted list, or evenly between Win and Trickshot when that list is
// empty. Whatever is drawn other than Trickshot becomes Win, so a Finish entry in the list also
// yields Win.
SponsorshipTask::Type GetTaskTypeForRoom(const SponsoredRoom& room) {
    using Type = SponsorshipTask::Type;
    Chances chances;
    for (const auto& [probability, typeInt] : room.taskProbabilities)
        chances.Chance(probability, typeInt);
    if (room.taskProbabilities.empty())
        for (const Type type : {Type::Win, Type::Trickshot})
            chances.Chance(0.5f, static_cast<int>(type));
    const bool isTrickshot = chances.GetRandomInt() == static_cast<int>(Type::Trickshot);
    return isTrickshot ? Type::Trickshot : Type::Win;
}

// Replaces reward and task with new objects instead of resetting the old ones, so a
// SponsorshipTask from before keeps its own task alive and can't alter the new one. Offer and task
// point to the same reward.
void Renew(Sponsorship& offer, const SponsoredRoom& room, std::span<const SponsoredRoom> all,
           const PoolCueDefinition& cue) {
    offer.isClaimed = false;
    offer.reward = std::make_shared<Sponsorship::Reward>();
    // A season 2 cue in a season 5 room is priced over all rooms, while a cue of season 5 or later
    // takes this room's own bonus.
    offer.reward->cost = cue.season() < room.lootBoxSeason ? FindMaximalRewardCostForCue(cue, all)
                                                           : FindRewardCostForCue(cue, room);
    offer.tasks = emptyList;
    Sponsorship::Task& task = offer.tasks.AddNew();
    task.type = GetTaskTypeForRoom(room);
    task.count = task.type == SponsorshipTask::Type::Trickshot ? 1 : 0;
    task.taskId = NewGuid();
    task.reward = offer.reward;
    Log::Info("TASKS: Type is " + std::string(EnumText(task.type)));
}

} // namespace

std::shared_ptr<SponsorshipTask>
AllSponsorships::GetSponsorshipsForRoomAndCue(const SponsoredRoom& room, std::span<const SponsoredRoom> all,
                                              const PoolCueDefinition& cue) const {
    if (!room.isGivingSponsorships) return nullptr;
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    auto& player = settings.model;
    const auto& offers = *settings.GetOrCreateDataBackendForRoom(static_cast<int>(room.room)).roomSponsorship;

    const TimeProvider& clock = TimeProvider::Server();
    const Ticks passed = clock.Since(offers.timeOfLastUpdate, player);
    // The interval is in seconds and the clock counts ticks, hence the factor. However many
    // intervals have passed, the counter rises by one, because the time of the last update becomes
    // now.
    if (passed > room.timeIntervalForUpdateSponsorshipsInSeconds * ticksPerSecond)
        player.Note(offers, [&](auto& updated) {
            updated.timeOfLastUpdate = clock.currentTime();
            updated.currentUpdateIteration++;
        });

    const Sponsorship& offer = player.Complete(offers, [&](auto& known) -> Sponsorship& {
        return FindOrMake(known.sponsorships, &Sponsorship::cueName, cue.cueName, [] {});
    });
    // Offers of other cues stay as they are until somebody asks for them. An unfinished task is
    // replaced too, and copying the room's counter keeps the offer from being renewed again in the
    // same iteration.
    if (offer.currentUpdateIteration < offers.currentUpdateIteration)
        player.Note(offer, [&](Sponsorship& renewed) {
            Renew(renewed, room, all, cue);
            renewed.currentUpdateIteration = offers.currentUpdateIteration;
        });
    // Looks the offer up by address to get the shared pointer that owns it, which the returned
    // task has to hold.
    const auto shared = std::ranges::find(offers.sponsorships, &offer, &std::shared_ptr<Sponsorship>::get);
    for (const auto& task : offer.tasks)
        if (!task->isTaskCompleted) return std::make_shared<SponsorshipTask>(*shared, task);
    return nullptr;
}

// -- Who waits for them

void SponsorshipManager::RequestSponsorships(const Object& asker, Waiting::Callback callback) {
    // Added first and answered at once, so with a known time the callback runs before this method
    // returns. Otherwise OnFrame tries again.
    requests.Add(asker, 0, std::move(callback));
    AnswerAll();
}

void SponsorshipManager::AnswerAll() {
    if (requests.IsEmpty() || !TimeProvider::Server().IsTimeKnown()) return;
    requests.ForEach([](Waiting::Request& request) {
        // Marked as over before the callback runs, so the request is already finished should the
        // callback come back to this manager.
        request.isOver = true;
        request.callback({});
    });
}
