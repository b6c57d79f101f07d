#pragma once

#include "records/models/rooms/MultiplayerStats.h"
#include "ui/navigation/UILayer.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>

class AvatarDisplay;
class GameAchievementBase;
class L10NString;
class Label;
class MultiplayerProfileData;
class MultiplayerRankDisplay;
class ScrollView;
class UISprite;
class UITabButton;

// A feat: how often it was done, and the way to the next time.
class MultiplayerProfileDialogButton : public Component {
public:
    Ref<UISprite> icon, progressFill;
    Ref<UIStyledItem> disc;
    Ref<Label> nameLabel, descriptionLabel, countText, progressLabel;
    Ref<SceneObject> countRound;
    FIELDS(MultiplayerProfileDialogButton, Component, icon, progressFill, disc, nameLabel, descriptionLabel,
           countText, progressLabel, countRound)

    void Init(const GameAchievementBase& achievement, const MultiplayerProfileData& profile);
};

// A rank on the ladder. Those above the player's own are pale.
class RankStep : public Component {
public:
    Ref<MultiplayerRankDisplay> badge;
    Ref<Label> nameLabel;
    Ref<SceneObject> wayBefore; // to this rank
    Ref<UISprite> wayDone;
    FIELDS(RankStep, Component, badge, nameLabel, wayBefore, wayDone)

    void Init(int rank, double playersRank, bool isFirst);
};

// A match that was played for a prize.
class PastGamesDisplayGameItem : public Component {
public:
    Ref<Label> coinsLabel, dateLabel, scoreLabel, resolutionLabel, potPercentLabel, maxBreakLabel, shotsLabel;
    Ref<MultiplayerRankDisplay> rankDisplay;
    FIELDS(PastGamesDisplayGameItem, Component, coinsLabel, dateLabel, scoreLabel, resolutionLabel,
           potPercentLabel, maxBreakLabel, shotsLabel, rankDisplay)

    void Init(const ProtoModels::MultiplayerStats::GameStats& game, int room); // in units, for its width
};

// What training adds to a property of every cue.
class MultiplayerProfileExtraStat : public Component {
public:
    Ref<Label> typeLabel, valueLabel;
    FIELDS(MultiplayerProfileExtraStat, Component, typeLabel, valueLabel)

    void Init(const L10NString& type, const std::string& value);
};

// All that there is to know about a player.
class MultiplayerProfileDialog : public UILayer {
public:
    enum class ViewType { Achievements, PastGames };

    Ref<AvatarDisplay> avatar;
    Ref<UISprite> rankProgress;
    Ref<UISprite> countryFlag;
    Ref<Label> playerName, aboutLabel, idLabel, playedLabel, playedTitle, wonLabel, wonTitle, cupsLabel,
        cupsTitle, coinsLabel, nextRankLabel;
    std::vector<Ref<RankStep>> rankSteps;
    UIElementPool achievements, pastGames, extraStats;
    Ref<ScrollView> achievementsView, pastGamesView;
    Ref<SceneObject> noPastGames, trainButton, training;
    Ref<UIStyledItem> cover;
    Ref<UITabButton> achievementsTab, pastGamesTab;
    FIELDS(MultiplayerProfileDialog, UILayer, avatar, rankProgress, countryFlag, playerName, aboutLabel,
           idLabel, playedLabel, playedTitle, wonLabel, wonTitle, cupsLabel, cupsTitle, coinsLabel,
           nextRankLabel, rankSteps, achievements, pastGames, achievementsView, pastGamesView, noPastGames,
           trainButton, achievementsTab, pastGamesTab, extraStats, training, cover)

    static void Open(std::shared_ptr<MultiplayerProfileData> profile); // none: the player of this device

    void ListOperations(OperationList& list) override;
    void OnTrainingPressed();
    void OnCancel();

private:
    void OnCreated() override;
    void Fill();
    void SetViewType(ViewType viewType);
    void ShowRanks(double rank);
    void ShowPastGames();
    void ShowTraining();

    std::shared_ptr<MultiplayerProfileData> data;
    Subscription resizing;
    bool isOverMatch = false;
};

// Lets boards open the profiles of those who play.
class ProfileEntry : public Component {
public:
    FIELDS(ProfileEntry, Component)

private:
    void OnCreated() override;
};
