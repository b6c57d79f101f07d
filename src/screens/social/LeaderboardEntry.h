#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "social/LeaderboardsAdapter.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class AvatarDisplay;
class Label;
class MultiplayerRankDisplay;
class ScrollView;
class UISprite;
class Widget;

// A line of a leaderboard: a player, the head of a range of places, or the players left out between two.
class LeaderboardEntry : public Component {
public:
    using Ranking = LeaderboardsAdapter::Ranking;

    Ref<Widget> line;
    Ref<SceneObject> person, range, gap, disc, highlight, prize, money, watch, likes;
    Ref<Label> rankLabel, nameLabel, ratingLabel, score, prizeLabel, likesLabel, rangeName, rangePrize,
        gapLabel;
    Ref<AvatarDisplay> avatarDisplay;
    Ref<UISprite> flag;
    Ref<MultiplayerRankDisplay> rankDisplay;
    Ref<Widget> rankRoom; // as wide as the badge, or gone
    FIELDS(LeaderboardEntry, Component, line, person, range, gap, disc, highlight, prize, money, watch, likes,
           rankLabel, nameLabel, ratingLabel, score, prizeLabel, likesLabel, rangeName, rangePrize, gapLabel,
           avatarDisplay, flag, rankDisplay, rankRoom)

    void InitEntry(std::shared_ptr<const Ranking> newRanking, bool isPlayer,
                   const LeaderboardsAdapter::ClientPrize& paid);
    // A run of a challenge, in points and seconds; the mark tells which ones can be watched. A touch selects
    // it.
    using OnEntrySelected = std::function<void(std::shared_ptr<const Ranking>)>;
    void InitRun(std::shared_ptr<const Ranking> newRanking, bool isPlayer, OnEntrySelected whenSelected);
    void InitRange(const ProtoModels::Lead::SegmentedLeaderboard::RankRange& places);
    void InitGap(const L10NString& text);

    void ListOperations(OperationList& list) override;
    void OpenProfile(); // or selects the run

    static std::string NameOf(const Ranking& ranking, bool isPlayer);
    static std::string FormatScore(const Ranking& ranking); // "48,200"; "" for what is no number
    static std::string FormatPrize(const LeaderboardsAdapter::ClientPrize& paid); // "500 (Coin) 2 (Cash)"

private:
    void ShowOnly(const Ref<SceneObject>& part, int height);
    void ShowOrigin();
    void ShowBelowName(const L10NString& text);

    std::shared_ptr<const Ranking> ranking;
    bool isLocalPlayer = false;
    OnEntrySelected onSelected;
};

// The lines of a leaderboard: as wide as the window allows, and one of them in its middle, or as near to it
// as the ends of the list allow, once the screen has come in.
class LeaderboardView {
public:
    void MoveTo(const Ref<SceneObject>& newLine) {
        line = newLine;
        secondsLeft = 0.5f;
    }
    void Update(const UIElementPool& lines, const Ref<ScrollView>& window, float seconds);

private:
    Ref<SceneObject> line;
    float secondsLeft = 0;
};
