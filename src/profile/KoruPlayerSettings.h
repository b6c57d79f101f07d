#pragma once

#include "foundation/core/KoruNotificationCenter.h"
#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "profile/KFactor.h"
#include "profile/WalletManager.h"
#include "records/models/PlayerModel.h"
#include "records/models/server/CloudSyncData.h"

#include <memory>
#include <string>
#include <vector>

class ProfileData;

// What the player has and has reached: the one holder of the record in "player.bytes". What it gives out can
// be read, and is changed by `model.Change(part, ...)`, which saves; that costs next to nothing. Reading
// makes what is missing. Ask anew each time: the record may be replaced.
class KoruPlayerSettings : public SingletonInit<KoruPlayerSettings> {
public:
    static constexpr const char* PlayerFilename = "player.bytes";
    using PlayerModel = ProtoModels::PlayerModel;

    KoruPlayerSettings();
    explicit KoruPlayerSettings(
        std::shared_ptr<PlayerModel> shown); // nothing that happens to it is ever saved
    ~KoruPlayerSettings() override;
    void Init() override;

    Kept<PlayerModel> model;
    const PlayerModel& Model() const { return *model; }

    // Reads the file, or begins a new player.
    void ReloadModel();
    void ResetEverything();

    // A holder of the player that a cloud copy holds, to show it.
    std::unique_ptr<KoruPlayerSettings>
    CreateFromData(const ProtoModels::CloudSyncData* fileSystemData) const;

    std::unique_ptr<WalletManager> walletManager;
    ProfileData& profileData(); // who the player is to others

    // ---- Identity and settings ----
    std::string GetName() const; // "You" until it is chosen
    bool isNameDefined() const;
    void SetName(const std::string& name);
    void PickFlag(int flag);
    std::string CurrentLanguage();
    void SetCurrentLanguage(const std::string& language);
    bool IsValidLanguage() const;
    bool canCloudSync() const;
    bool isAvatarVisibleToOtherUsers() const { return !model->disableProfileImageInMultiplayer; }
    void SetAvatarVisibleToOtherUsers(bool visible);
    bool useProfilePictureInMultiplayer() const;

    // The equipment in use, by kind; "" when the player has never chosen.
    const ProtoModels::UsedItemProperty& GetUsedItemProperty(int type);
    std::string IdOfUsedItem(int itemType) { return GetUsedItemProperty(itemType).activeId.value_or(""); }
    void SetUsedItem(int itemType, const std::string& itemId);

    void SetEnergy(float energy, Ticks lastTimeTookEnergy);

    // ---- Play sessions: a return within five minutes goes on with the last one ----
    const RecordList<PlayerModel::UsageData>& usageDataList();
    void StartSession();
    void EndSession();
    void IncreaseSessionCoins(int coinsAmount);
    void IncreaseSessionLevelsPassed(int levelsAmount);
    int commonHourWhenPlayerStartsPlaying() const;

    int MultiplayerMatchesPlayed() const { return model->multiplayerWins + model->multiplayerLoses; }
    int MultiplayerGamesPlayed() const { return MultiplayerMatchesPlayed(); }
    int TotalGamesPlayed() const;
    bool CanUseRate() const;

    // ---- Purchases with money ----
    const RecordList<ProtoModels::InAppPurchaseDAO>& GetPurchases();
    void AddPurchase(std::shared_ptr<ProtoModels::InAppPurchaseDAO> purchase);
    int CountInAppPurchasedItems(const std::string& productId) const;
    bool IsPurchaseConsumed(const std::string& token) const;

    // ---- Rooms, statistics, cities and bosses ----
    const ProtoModels::MultiplayerRoomsData& roomDataBackend();
    const ProtoModels::MultiplayerRoomsData::MultiplayerRoomData& GetOrCreateDataBackendForRoom(int roomType);
    const ProtoModels::MultiplayerStats::RoomStats* GetRoomStats(const std::string& roomId) const; // or none
    const ProtoModels::MultiplayerStats::RoomStats& GetOrCreateRoomStats(const std::string& roomId);
    int64_t trophies() const;
    void AddStat(std::shared_ptr<ProtoModels::MultiplayerStats::GameStats> game);
    std::shared_ptr<ProtoModels::MultiplayerStats> GetLastStats(int maxNumber) const;
    ProtoModels::PlayerInfoStats GetPlayerInfoStats() const;
    const ProtoModels::CitiesData& citiesData();
    const ProtoModels::CitiesData::CityData& GetOrCreateCityData(const std::string& id);
    void ResetCityData();

    // ---- Cues, by their names in the catalogue; "" is an empty place ----
    // A catalogue of cues to play with in place of the usual one; "" for that.
    std::string selectedPoolCueConfig() const { return model->selectedPoolCueConfig.value_or(""); }
    void SetSelectedPoolCueConfig(const std::string& name);
    const std::vector<std::string>& SelectedCueNames();
    void ClearSelectedCues();
    void AddCueToSelected(const std::string& cueName, int positionIndex);

    // ---- Rating, experience and rank ----
    float GetEloRating();
    static int GetDisplayEloRating(float eloRating);
    int GetDisplayEloRating() { return GetDisplayEloRating(GetEloRating()); }
    int GetLobbyEloRating(); // a tenth of it for the first games
    void UpdateEloRating(float score, float opponentEloRating);
    std::vector<KFactorRange> kFactorRanges; // from the catalogue of rooms

    void AddExperience(int exp);
    int GetRankInt();
    bool shouldGiveExperience() const;
    static bool ShouldGiveExperience(int64_t rankExperience, double rankLevelDouble, int totalGamesPlayed);
    static int64_t GetExperienceToGive(int multiplayerWins, int multiplayerLoses);
    void CheckShouldGiveExperience(bool save);
    int Level() const { return 0; }

    struct RankChangedMessage : BusEvent {
        double prevRank = 0, currentRank = 0;
        int experienceAdded = 0;
        int64_t prevExperinence = 0, currentExperience = 0;
    };

    float overPocketNominationScale = 1.5f; // of the markers over the pockets; for this run

private:
    void NoteNewEntry() {
        model.Note(*model, [](auto&) {});
    } // that holds nothing yet
    void OnMessage(const std::string& message);

    std::unique_ptr<ProfileData> ownProfileData;
    Subscription messages, replacing;
};
