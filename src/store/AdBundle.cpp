/*
 * Supplies the ads for other games, decides which to show and counts what was shown and clicked.
 * GetBundle takes the first source that works: the bundle in memory, the cached archive, or the
 * ads that came with the game. OnFrame polls for a newer archive, and OnAnswer puts it in place of
 * the old one, caches it and raises onChange. The log ties the rest together: it holds the time of
 * the last poll and the counts, found by link for plain ads and by adUID for message ads.
 */
#include "store/AdBundle.h"

#include "base/Random.h"
#include "engine/core/GameClock.h"
#include "engine/render/Texture.h"
#include "engine/text/Codes.h"
#include "engine/text/Dates.h"
#include "foundation/core/AppVersioning.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/requests/HttpTransport.h"
#include "profile/KoruPlayerSettings.h"
#include "records/KoruFileIO.h"

#include <algorithm>
#include <archive.h>
#include <archive_entry.h>

DESCRIBED(InAppAdsConfig)

// -- The archive

namespace {

// 4 << 20 is 4,194,304 bytes, or 4 MiB. One entry above it makes Read give up the whole archive.
constexpr int64_t largestEntry = 4 << 20;

// None when the archive was cut off on its way, or is none of ours.
std::optional<Bytes> ReadEntry(archive* from, archive_entry* entry) {
    const int64_t size = archive_entry_size(entry);
    // Looked at before the buffer is made, so that a size stated in the archive can't ask for more
    // memory than this.
    if (size > largestEntry) return {};
    // Directories and empty files have no content; that is no failure, and the reading goes on.
    if (size <= 0) return Bytes{};
    Bytes bytes(static_cast<size_t>(size));
    // The call returns the number of bytes read, or a negative code on an error. Comparing with
    // the full size catches both a short entry and a failed one.
    return archive_read_data(from, bytes.data(), bytes.size()) == size ? std::optional(std::move(bytes))
                                                                       : std::nullopt;
}

std::shared_ptr<Texture> ToTexture(std::span<const uint8_t> file) {
    // A picture that can't be decoded gives null. The bundle then has no texture, but its ads
    // remain usable.
    auto image = Image::Decode(file, 2048);
    return image ? std::make_shared<Texture>(std::move(*image), Texture::Options{.mipmaps = true}) : nullptr;
}

// Null when there is no such asset, so callers check it.
const InAppAdsConfig* OwnAds() { return Assets::Find<InAppAdsConfig>(ConfigBase::instance()->inAppAdsName); }

int64_t NowInSeconds() { return ToUnixSeconds(GameClock::Current().UtcNow()); }

} // namespace

std::optional<AdBundle::Bundle> AdBundle::Read(std::span<const uint8_t> bytes) {
    // The deleter frees the reader on each of the returns below.
    const std::unique_ptr<archive, decltype(&archive_read_free)> tar(archive_read_new(), &archive_read_free);
    archive_read_support_format_tar(tar.get());
    // The reader works on the caller's bytes without copying them, so they must outlive it. The
    // result holds copies and may outlive both.
    if (archive_read_open_memory(tar.get(), bytes.data(), bytes.size()) != ARCHIVE_OK) return {};
    Bundle read;
    Bytes picture; // one, however many there are: each takes its time
    for (archive_entry* entry = nullptr; archive_read_next_header(tar.get(), &entry) == ARCHIVE_OK;) {
        const char* given = archive_entry_pathname(entry);
        const std::string_view name = given ? given : "";
        // Read before the name is looked at: a broken or oversized entry ends the reading even if
        // its name would be passed over.
        const std::optional<Bytes> content = ReadEntry(tar.get(), entry);
        if (!content) return {};
        if (name.ends_with("png"))
            picture = *content;
        else if (name.ends_with("txt"))
            read.text = {content->begin(), content->end()};
        else if (name.ends_with("bytes"))
            read.model = ProtoIO::LoadFromByteStream<ProtoModels::InAppAdsModel>(*content);
    }
    // Decoded after the loop, so of several pictures just the last one is.
    if (!picture.empty()) read.texture = ToTexture(picture);
    return read.model ? std::optional(std::move(read)) : std::nullopt;
}

// -- Which one

std::string AdBundle::CacheFile() const { return ConfigBase::instance()->inAppAdsName + ".zip"; }

// The result is kept, so file and configuration are read once. The reference stays the same when a
// newer bundle comes, but what it refers to is replaced.
const AdBundle::Bundle& AdBundle::GetBundle() {
    if (bundle) return *bundle;
    if (const auto cached = KoruFileIO::instance().Read(CacheFile())) bundle = Read(*cached);
    if (bundle) return *bundle;
    // Without own ads this empty bundle stays, with a null model that callers have to check. It
    // also spares them a new look at the file.
    bundle.emplace();
    const InAppAdsConfig* own = OwnAds();
    if (!own) return *bundle;
    bundle->model = std::make_shared<ProtoModels::InAppAdsModel>();
    // No serverURL is set in this model, so TryToRefreshBundle falls back to the one of the
    // configuration.
    bundle->model->secondsTillPoll = own->secondsTillPoll;
    for (const InAppAdsConfig::Ad& ad : own->adConfig) {
        auto& record = bundle->model->adConfig.AddNew();
        record.actionLink = ad.actionLink;
        record.linkType = ad.linkType;
        record.iconImage = ad.iconImage;
        record.badgeImage = ad.badgeImage;
        record.weight = ad.weight;
    }
    for (const InAppAdsConfig::MessageAd& ad : own->adMessageConfig) {
        auto& record = bundle->model->adMessageConfig.AddNew();
        record = {.actionLink = ad.actionLink,
                  .linkType = ad.linkType,
                  .iconImage = ad.iconImage,
                  .screenshotImage = ad.screenshotImage,
                  .minVersion = ad.minVersion,
                  .playedGamesBeforeShow = ad.playedGamesBeforeShow,
                  .maxNumShows = ad.maxNumShows,
                  .playedGamesBeforeShowAgain = ad.playedGamesBeforeShowAgain,
                  .adUID = ad.adUID,
                  .title = ad.title,
                  .subtitle = ad.subtitle,
                  .message = ad.message};
    }
    return *bundle;
}

// -- Fetching a newer one

void AdBundle::OnFrame(float seconds) {
    // Comes before the timer, since a finished request that is still held would stop the next
    // poll.
    if (request && request->isDone) OnAnswer();
    timeToNextPoll -= seconds;
    if (timeToNextPoll > 0) return;
    // Seconds between two tries, not between two polls: how often the service is really asked is
    // decided in TryToRefreshBundle. The timer starts at 0, so the first frame tries at once.
    timeToNextPoll = 30;
    TryToRefreshBundle();
}

void AdBundle::TryToRefreshBundle() {
    const auto& network = *HttpTransport::current;
    if (request || !network || !KoruSupportMenu::instance()->isNetworkConnected()) return;
    const ConfigBase& config = *ConfigBase::instance();
    const auto& model = GetBundle().model;
    const std::string named = model ? model->serverURL.value_or("") : "";
    // An address sent with the last bundle wins over that of the configuration, so the service can
    // move its clients elsewhere.
    const std::string address = !named.empty() ? named : OwnAds() ? OwnAds()->serverURL : "";
    // Without a model 43200 seconds are taken, which is 12 hours.
    const int64_t interval = model ? model->secondsTillPoll : 43200;
    const int64_t since = NowInSeconds() - log->lastSuccessfullsuccessPollUnixTimestamp;
    // With an interval of 43200, a poll 40000 seconds ago still holds the next one back. A
    // negative difference means the clock was set back; it polls then, instead of waiting until
    // the clock has caught up.
    if (!IsWebAddress(address) || (since >= 0 && since < interval)) return;
    // Zero stands for no cached file and is sent as 0 without being converted.
    const Ticks cached = KoruFileIO::instance().LastWriteTimeUTC(CacheFile());
    request = network->Begin(HttpQuery::Get(address + "?app=" + PercentEncode(config.inAppAdsName) +
                                            "&t=" + std::to_string(cached ? ToUnixSeconds(cached) : 0)));
}

void AdBundle::OnAnswer() {
    // Emptying the member lets a later poll begin, whatever becomes of this answer.
    const auto answer = std::exchange(request, nullptr);
    // Noted before the answer is looked at, so after a failed one too the full interval has to
    // pass.
    log.Change([](auto& changed) { changed.lastSuccessfullsuccessPollUnixTimestamp = NowInSeconds(); });
    if (!answer->error.empty() || !answer->body) return;
    auto sent = Read(*answer->body);
    if (!sent) return; // nothing newer, or nothing that we know
    // Replaced before onChange, so that listeners calling GetBundle get the new ads. The cache
    // receives the archive as it was sent, which GetBundle reads with the same Read.
    bundle = std::move(sent);
    KoruFileIO::instance().Write(CacheFile(), *answer->body);
    onChange();
}

// -- Showing it

namespace {

// On this device.
bool LeadsSomewhere(const std::string& link) {
    const bool hasStore = !KoruSupportMenu::instance()->appUrl("", true).empty();
    // With a store, a link may also be a name that Follow hands to the store. Without one, a web
    // address is needed.
    return hasStore ? !link.empty() : IsWebAddress(link);
}

} // namespace

// Draws without putting back: in each round an ad's chance is its share of the weight still left.
std::vector<std::shared_ptr<AdBundle::Ad>> AdBundle::ChooseAdsToDisplay() {
    const auto& model = GetBundle().model;
    std::vector<std::shared_ptr<Ad>> available, chosen;
    if (model)
        for (const auto& ad : model->adConfig)
            if (LeadsSomewhere(ad->actionLink.value_or(""))) available.push_back(ad);
    while (!available.empty()) {
        float total = 0;
        for (const auto& ad : available)
            total += std::max(0.0f, ad->weight);
        // With weights 3 and 1 a draw of 3.5 leaves 0.5 after the first ad and -0.5 after the
        // second, so the second is taken. A draw up to 3 takes the first, three times in four.
        float rest = Chance::Play().Range(0.0f, total);
        const auto found = std::ranges::find_if(available, [&](const auto& ad) {
            rest -= std::max(0.0f, ad->weight);
            return rest <= 0;
        });
        // Rounding may leave a tiny rest after the last ad; then the last one is taken.
        const auto taken = found == available.end() ? std::prev(available.end()) : found;
        chosen.push_back(*taken);
        *taken = available.back();
        // The last ad has moved into the gap, so nothing else needs shifting. The order of those
        // left has no effect on their chances.
        available.pop_back();
    }
    return chosen;
}

// Finds the entry for the key or adds one. The reference belongs to the record being changed, so
// use it inside that Change.
ProtoModels::AdLogModel& AdBundle::Entry(ProtoModels::InAppAdsLogModel& changed, const std::string& key) {
    for (const auto& entry : changed.adLog)
        if (entry->adLink == key) return *entry;
    auto& entry = changed.adLog.AddNew();
    entry.adLink = key;
    return entry;
}

void AdBundle::ReportShownAds(const std::vector<std::shared_ptr<Ad>>& ads) {
    if (ads.empty()) return;
    log.Change([&](auto& changed) {
        for (const auto& ad : ads)
            Entry(changed, ad->actionLink.value_or("")).timesShown++;
    });
}

void AdBundle::AdClick(const Ad& ad) {
    const std::string link = ad.actionLink.value_or("");
    Follow(link, ad.linkType, link);
}

// A web address is opened as such whatever the type says; the type decides between a publisher's
// page and an app's page in the store. The key is separate from the link because message ads are
// counted by adUID.
void AdBundle::Follow(const std::string& link, ProtoModels::ActionLinkType type, const std::string& key) {
    KoruSupportMenu& platform = *KoruSupportMenu::instance();
    const std::string& provider = ConfigBase::instance()->rateProvider;
    if (IsWebAddress(link))
        KoruUrlLink(link).Open();
    else if (type == ProtoModels::ActionLinkType::PublisherLink)
        platform.OpenPublisherStoreUrl(link, provider);
    else
        platform.OpenStoreUrl(link, provider);
    // Offline the page can't have loaded, so the click isn't counted.
    if (platform.isNetworkConnected()) log.Change([&](auto& changed) { Entry(changed, key).timesClicked++; });
}

// -- Those with a page of their own

std::shared_ptr<AdBundle::MessageAd> AdBundle::MessageAdToShow() {
    const auto& model = GetBundle().model;
    if (!model) return nullptr;
    const int played = KoruPlayerSettings::instance()->TotalGamesPlayed();
    for (const auto& ad : model->adMessageConfig) {
        const auto& known = log->adLog;
        const auto entry = std::find_if(known.begin(), known.end(),
                                        [&](const auto& each) { return each->adLink == ad->adUID; });
        // An ad without an entry waits for its first number of games. Later ones count from the
        // last showing: with 10 games between and a limit of 3, one shown at 25 games is due again
        // at 35, until it has been shown three times.
        const bool isDue = entry == known.end() ? played >= ad->playedGamesBeforeShow
                                                : (*entry)->timesShown < ad->maxNumShows &&
                                                      played - (*entry)->gamesPlayedWhenLastClick >=
                                                          ad->playedGamesBeforeShowAgain;
        // The limit is tested here as well because a first showing doesn't compare with it. An ad
        // without adUID could not be found again in the log and would seem new each time.
        if (isDue && ad->maxNumShows > 0 && ad->adUID && ad->minVersion <= AppVersioning::AppVersion() &&
            LeadsSomewhere(ad->actionLink.value_or("")))
            return ad;
    }
    return nullptr;
}

void AdBundle::ReportShown(const MessageAd& ad) {
    log.Change([&](auto& changed) {
        auto& entry = Entry(changed, ad.adUID.value_or(""));
        entry.timesShown++;
        // Set when the ad is shown, not when it is clicked; MessageAdToShow measures the pause
        // from this number.
        entry.gamesPlayedWhenLastClick = KoruPlayerSettings::instance()->TotalGamesPlayed();
    });
}

void AdBundle::AdClick(const MessageAd& ad) {
    Follow(ad.actionLink.value_or(""), ad.linkType, ad.adUID.value_or(""));
}
