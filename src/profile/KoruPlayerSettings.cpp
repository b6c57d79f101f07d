/*
 * Loads, replaces and edits the player's record, and answers questions about name, language,
 * equipment and settings. Init opens the record folder before the first load and only then
 * subscribes to replaced files and to messages. Each load ends by putting a new record into the
 * model, so references into the old one must not be kept across it. Setters go through
 * model.Change; those for name and flag skip it when the value is the same.
 */
#include "profile/KoruPlayerSettings.h"

#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/platform/Device.h"
#include "engine/text/Casing.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/PlayerFacts.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/localisation/KoruLocalisationDB.h"
#include "profile/ProfileData.h"
#include "profile/cloud/ChooseCloudKind.h"
#include "profile/cloud/FindCloudFile.h"
#include "profile/cloud/KoruSnapshotCloudSync.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

constexpr int lastVersionWithoutAmbientVolume = 7;

std::shared_ptr<ProtoModels::PlayerModel> NewPlayer() {
    const ConfigBase& config = *ConfigBase::instance();
    const GameClock& clock = GameClock::Current();
    auto player = std::make_shared<ProtoModels::PlayerModel>();
    player->creationTime = clock.UtcNow();
    player->coins = WalletManager::coinsOfNewPlayer;
    player->mood = 0.5f;
    player->lastTimeMoodBoost = clock.LocalNow();
    player->version = config.initialPlayerVersion;
    player->musicVolume = player->sfxVolume = player->ambientVolume =
        static_cast<float>(config.initialVolumeLevel);
    return player;
}

// What a damaged disk can leave of a file: it reads well, but no player was ever without a single value.
bool IsBlank(const ProtoModels::PlayerModel& player) {
    // Judged by the written form: a record that serialises to no bytes at all counts as blank.
    return ProtoIO::SerializeToByteArray(&player) == Bytes{};
}

// What the services below know of the player.
class HeldFacts : public PlayerFacts {
public:
    std::string Name() const override { return Holder().Model().name.value_or(""); }
    std::string Language() const override { return Holder().Model().language.value_or("English"); }
    int Version() const override { return Holder().Model().version; }
    Ticks CreationTime() const override { return Holder().Model().creationTime; }
    std::shared_ptr<ProtoModels::ExperimentsData> Experiments() const override {
        return Holder().Model().experiments;
    }
    void KeepExperiments(std::shared_ptr<ProtoModels::ExperimentsData> data) override {
        Holder().model.Change([&](PlayerModel& player) { player.experiments = std::move(data); });
    }

private:
    using PlayerModel = ProtoModels::PlayerModel;
    // Looked up on each call, so HeldFacts keeps no reference to a record that a reload may
    // replace.
    static KoruPlayerSettings& Holder() { return *KoruPlayerSettings::instance(); }
};

// Registered during static initialisation. HeldFacts itself is built on the first call of the
// lambda and then lives on as a static.
const PlayerFacts::Source formerFacts = PlayerFacts::Provide([]() -> PlayerFacts& {
    static HeldFacts facts;
    return facts;
});

// Of "DE"; the first one for a region without a flag.
int FlagOfRegion(std::string_view region) {
    // A pair's place is the number stored as the player's flag: CZ is 0, CN 1, DE 2. Moving or
    // inserting pairs would change the flags of existing players.
    constexpr std::string_view codes = // two letters for each of GameConstants::Flags
        "CZCNDEGBJPRORUKRSEUSFRITPLESAUATBRCADKHUINIDMYSGVNALARBYBEBGCLCOHREGEEFIGRISIEJMLVLUMKMXNLNZNOPT"
        "RSSKSICHTHTRUABOVEPKPHBAAMJONELK";
    static_assert(codes.size() == 2 * 64);
    // Steps of two keep a match from straddling two pairs, as "ZC" would in "CZCN".
    for (size_t i = 0; region.size() == 2 && i < codes.size(); i += 2)
        if (codes.substr(i, 2) == region) return static_cast<int>(i / 2);
    return 0;
}

} // namespace

// The wallet works on the model it is given here, so model has to stay declared before
// walletManager in the class.
KoruPlayerSettings::KoruPlayerSettings()
    : model(PlayerFilename, std::make_shared<PlayerModel>()),
      walletManager(std::make_unique<WalletManager>(model)) {}
KoruPlayerSettings::KoruPlayerSettings(std::shared_ptr<PlayerModel> shown)
    : model("", std::move(shown)), walletManager(std::make_unique<WalletManager>(model)) {}
// Defined here, where ProfileData is a complete type; the header only declares it, and unique_ptr
// needs the full type to delete it.
KoruPlayerSettings::~KoruPlayerSettings() = default;

void KoruPlayerSettings::Init() {
    RecordFolder::Open();
    ReloadModel();
    ChooseCloudKind();
    replacing = RecordFolder::onFilesReplaced().Subscribe([this] { ReloadModel(); });
    messages = KoruNotificationCenter::instance()->onMessage.Subscribe(
        [this](const std::string& message) { OnMessage(message); });
}

void KoruPlayerSettings::ReloadModel() {
    std::shared_ptr<PlayerModel> player = ProtoIO::LoadFromFile<PlayerModel>(PlayerFilename);
    // A file that gives no record and one that gives a blank record are treated alike: a new
    // player begins.
    if (!player || IsBlank(*player)) {
        player = NewPlayer();
        player->language = "English";
        player->flag = FlagOfRegion(Device::Current().Region());
        // The cloud sync is told to forget only once the new player has been written to disk.
        if (ProtoIO::SaveToFile(PlayerFilename, player.get())) KoruSnapshotCloudSync::Forget();
    }
    // A record of version 7 takes over its sfxVolume as ambient volume, one of version 8 is left
    // alone. initialPlayerVersion has to be above 7, or each load would overwrite the ambient
    // volume again.
    if (player->version <= lastVersionWithoutAmbientVolume) {
        player->version = ConfigBase::instance()->initialPlayerVersion;
        player->ambientVolume = player->sfxVolume;
        ProtoIO::SaveToFile(PlayerFilename, player.get());
    }
    model.Replace(std::move(player));
    // Has to follow Replace, since it reads and fills the record that the model now holds.
    CheckShouldGiveExperience(false);
}

void KoruPlayerSettings::ResetEverything() {
    model.Change([](PlayerModel& player) { player = *NewPlayer(); });
    // Reads the file again, so it relies on the change above having stored the new player first.
    ReloadModel();
}

std::unique_ptr<KoruPlayerSettings>
KoruPlayerSettings::CreateFromData(const ProtoModels::CloudSyncData* fileSystemData) const {
    std::shared_ptr<PlayerModel> shown;
    if (fileSystemData)
        if (const auto* file = FindCloudFile(*fileSystemData, PlayerFilename))
            shown = ProtoIO::LoadFromBase64String<PlayerModel>(file->data.value_or(""));
    // Without cloud data, without the player's file in it, or when that file can't be read, a
    // clone of the current player is shown. Being a clone, it can be changed without touching the
    // live record.
    return std::make_unique<KoruPlayerSettings>(shown ? std::move(shown) : ProtoIO::Clone(&*model));
}

ProfileData& KoruPlayerSettings::profileData() {
    // Built on the first request and then kept, so the reference stays the same for the life of
    // this holder.
    if (!ownProfileData) ownProfileData = std::make_unique<ProfileData>(*this);
    return *ownProfileData;
}

std::string KoruPlayerSettings::GetName() const {
    const std::string name = model->name.value_or("");
    return name.empty() ? "You" : name;
}

bool KoruPlayerSettings::isNameDefined() const {
    const std::string name = model->name.value_or("");
    // A stored "You" in any casing counts as not chosen, because GetName shows that word for an
    // empty name. A Facebook login counts as defined even without a name.
    return model->hasLoggedIntoFacebook || (!name.empty() && Text::Lower(name) != "you");
}

bool KoruPlayerSettings::canCloudSync() const {
    return model->canCloudSync || ConfigBase::instance()->isFakePlayerIdOn();
}

void KoruPlayerSettings::SetName(const std::string& name) {
    if (name != model->name.value_or("")) model.Change([&](PlayerModel& player) { player.name = name; });
}

void KoruPlayerSettings::PickFlag(int flag) {
    if (flag != model->flag) model.Change([&](PlayerModel& player) { player.flag = flag; });
}

bool KoruPlayerSettings::IsValidLanguage() const {
    const std::string stored = model->language.value_or("");
    const auto languages = KoruLocalisationDB::instance()->GetLanguageList();
    return std::ranges::count(languages, stored) > 0;
}

std::string KoruPlayerSettings::CurrentLanguage() {
    const bool areLanguagesKnown = !KoruLocalisationDB::instance()->languageLocalisations.empty();
    // While no languages are loaded, any stored choice would look invalid and be overwritten with
    // English, so the check waits until there are some.
    if (areLanguagesKnown && !IsValidLanguage()) SetCurrentLanguage("English");
    return model->language.value_or("");
}

void KoruPlayerSettings::SetCurrentLanguage(const std::string& language) {
    model.Change([&](PlayerModel& player) { player.language = language; });
}

void KoruPlayerSettings::SetAvatarVisibleToOtherUsers(bool visible) {
    model.Change([&](PlayerModel& player) { player.disableProfileImageInMultiplayer = !visible; });
}

bool KoruPlayerSettings::useProfilePictureInMultiplayer() const {
    return ConfigBase::instance()->useProfilePictureInMultiplayer;
}

const ProtoModels::UsedItemProperty& KoruPlayerSettings::GetUsedItemProperty(int type) {
    for (const auto& item : model->usedItems)
        if (item->type == type) return *item;
    // The first question about a type adds an entry with an empty id. That is why this getter
    // isn't const, and why SetUsedItem can rely on having an entry to change.
    return model.Complete([&](PlayerModel & player) -> auto& {
        auto& item = player.usedItems.AddNew();
        item.type = type;
        item.activeId = "";
        return item;
    });
}

void KoruPlayerSettings::SetUsedItem(int itemType, const std::string& itemId) {
    model.Change(GetUsedItemProperty(itemType), [&](auto& item) { item.activeId = itemId; });
}

void KoruPlayerSettings::SetEnergy(float energy, Ticks lastTimeTookEnergy) {
    // Both values are set in one change, so the energy is not stored with the time of another
    // update.
    model.Change([&](PlayerModel& player) {
        player.energy = energy;
        player.lastTimeTookEnergy = lastTimeTookEnergy;
    });
}

void KoruPlayerSettings::OnMessage(const std::string& message) {
    if (message == KoruSupportMenu::RateSuccessNotification && !model->playerRatedApp) {
        Log::Info("Player rated app!");
        model.Change([](PlayerModel& player) { player.playerRatedApp = true; });
    }
    // The flag also guards the coins: once it is set, a repeated message pays nothing.
    if (message == KoruSupportMenu::LikeSuccessNotification && !model->playerLikedFacebookPage) {
        model.Change([](PlayerModel& player) { player.playerLikedFacebookPage = true; });
        walletManager->AddCurrency(CurrencyType::coins, WalletManager::CoinsForLike());
    }
}
