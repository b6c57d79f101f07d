#pragma once

#include "base/Color.h"
#include "boxes/Loot.h"
#include "career/BossDefinition.h"
#include "engine/core/PerGame.h"
#include "engine/core/Ref.h"
#include "foundation/core/AssetSingleton.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatchEvents.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

struct GameDoneParams;

// A city whose crew is beaten one after the other. A loss begins the row anew; who was beaten once stays a
// friend.
struct CityDefinition : PoolMatchEventsDelegate {
    std::string name; // the key of all progress, for ever
    std::string displayName;
    std::vector<BossDefinition> players;
    int arenaIndex = 0;
    int tableIndex = 0, tableLookIndex = 0;
    Color mainColor;
    std::string logoBigStyleName, logoCardStyleName, introForCharactersName;
    bool useIntroStory = false;
    Story introStory, passedStory;
    int rewindPrice = 1; // cash
    int numOfFreeReplays = 0;
    float ballScale = 1, addAimLineLength = 0;
    bool isEliteMode = false;

    FIELDS(CityDefinition, NoBase, name, displayName, players, arenaIndex, tableIndex, tableLookIndex,
           mainColor, logoBigStyleName, logoCardStyleName, introForCharactersName, useIntroStory, introStory,
           passedStory, rewindPrice, numOfFreeReplays, ballScale, addAimLineLength, isEliteMode)

    void Init(int position);
    int index = 0;

    int wonInARow() const; // the index of the next one
    void SetWonInARow(int count);
    int maxWonInARow() const; // the first one who was never beaten; 0 when all were
    bool isPassed() const { return wonInARow() >= static_cast<int>(players.size()); }
    int currentPlayerIndex() const;
    BossDefinition* selectedPlayer(); // none in an empty city
    std::shared_ptr<PoolGameParams> currentPlayerPoolGameParams();

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;
    std::string RemarkAfterShot(PoolMatch& match) override;
    bool CommentsOnShots() const override;
    std::optional<OpponentComment> CommentOnShot(const ShotClassifierParameters& shot, bool isPersonsShot,
                                                 const HitInfo::Events* reached) override;
    const Story* TakeStoryOfNext(); // told once, before the next one is played for the first time; or none
    std::optional<Loot>
    OpenOwedBox(); // of a boss, for whom there was no place then; none when nothing is owed

    // Whose parameters were last asked for; none outside the cities.
    static inline PerGame<CityDefinition*> ofMatch;

private:
    void OnChallengeEnd(bool isWon);
    bool OnFrameEnd(PoolMatch& match, GameDoneParams& result, bool isWon);
    void OnBossEnd(PoolMatch& match, GameDoneParams& result, bool isWon);
    void GiveBox(GameDoneParams& result);
    const ProtoModels::CitiesData::CityData& Model() const;

    BossDefinition* played = nullptr;              // the one of the match
    BossDefinition::Challenge* pending = nullptr;  // that is played in his place
    bool hasSaidLead = false, hasSaidMiss = false; // in this frame
};

// The cities of the career, in the order in which they are travelled to.
class BossCities : public AssetSingleton<BossCities> {
public:
    std::vector<std::shared_ptr<CityDefinition>> cityList;
    FIELDS(BossCities, DataAsset, cityList)

    CityDefinition* currentCity() const; // the first that is not passed, else the last; none without any
    int currentCityIndex() const;        // -1 without any
    int currentPlayerIndex() const;
    bool IsCityReached(const CityDefinition& city) const { return currentCityIndex() >= city.index; }
    void UpdateData() override;
};
