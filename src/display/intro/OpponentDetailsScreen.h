#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>

class Label;
class MultiplayerProfileData;
class PoolVSScoreBoardPlayer;

// One number about a player.
class OpponentDetailsScreenStat : public Component {
public:
    Ref<Label> statName, statValue;
    FIELDS(OpponentDetailsScreenStat, Component, statName, statValue)

    void Init(const std::string& name, const std::string& value) const;
};

// What a player has done so far in the room of the match, and in all of them. The match goes on below.
class OpponentDetailsScreen : public UILayer {
public:
    struct StatsDescription {
        enum class Type {
            CashWon,
            TimesPlayedRoom,
            TimesWonRoom,
            TotalCashRoom,
            TotalTimesPlayed,
            TotalTimesWon
        };
        friend ENUM_NAMES(Type, CashWon, TimesPlayedRoom, TimesWonRoom, TotalCashRoom, TotalTimesPlayed,
                          TotalTimesWon);
        std::string name;
        Type type = Type::TotalTimesPlayed;
        bool show = true;
        FIELDS(StatsDescription, NoBase, name, type, show)

        bool isRoomStat() const { return type < Type::TotalTimesPlayed; } // not all games tell these
        std::string ValueOf(const MultiplayerProfileData& player) const;
    };

    UIElementPool stats;
    Ref<Label> nameLabel;
    Ref<PoolVSScoreBoardPlayer> player;
    std::vector<StatsDescription> displayedStats;
    FIELDS(OpponentDetailsScreen, UILayer, stats, nameLabel, player, displayedStats)

    static void Show(const std::shared_ptr<MultiplayerProfileData>& profile);

private:
    void Init(const std::shared_ptr<MultiplayerProfileData>& profile);
};

// On the card of a player, it opens the screen about him.
class OpponentDetailsButton : public Component {
public:
    FIELDS(OpponentDetailsButton, Component)

    void Init(std::shared_ptr<MultiplayerProfileData> profile, bool canOpen);
    void OnClick();
    void ListOperations(OperationList& list) override;

private:
    std::shared_ptr<MultiplayerProfileData> profileData;
};
