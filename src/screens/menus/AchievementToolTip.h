#pragma once

#include "foundation/core/KoruNotificationCenter.h"
#include "profile/GameAchievementBase.h"
#include "profile/KoruPlayerSettings.h"

#include <deque>
#include <string>
#include <variant>
#include <vector>

class Label;
class MultiplayerRankDisplay;
class UIAnimationElement;
class UIStyledItem;
class UISprite;

// Tells in the menus what the last matches have earned: feats and experience in a note that comes and goes, a
// new rank in a panel that waits for the player. One after another, and never during a match.
class AchievementToolTip : public Component {
public:
    std::vector<std::string> forbidenScreensList, allowedScreensList;
    bool useAllowedScreens = false; // these alone
    bool skipAchievementsChange = false, skipRankChange = false;

    // The note.
    Ref<SceneObject> containerGO, completeGO;
    Ref<UISprite> progressBar, icon;
    Ref<Label> titleLabel, progressText, detailLabel;
    Ref<SceneObject> achievementDisplay;
    Ref<MultiplayerRankDisplay> rankDisplay;
    Ref<UIAnimationElement> inAnimation, outAnimation, completeInAnimation;
    float progressChangeDuration = 0.5f, idleDuration = 1.6f; // seconds

    // The panel.
    Ref<SceneObject> containerPanel, buttonWidget;
    Ref<MultiplayerRankDisplay> rankDisplay1, rankDisplay2; // before and now
    Ref<Label> rankTextLabel;
    Ref<UIAnimationElement> newRankAnimation;
    float waitBeforeButtonDuration = 0.5f;

    FIELDS(AchievementToolTip, Component, forbidenScreensList, allowedScreensList, useAllowedScreens,
           skipAchievementsChange, skipRankChange, containerGO, completeGO, progressBar, icon, titleLabel,
           progressText, detailLabel, achievementDisplay, rankDisplay, inAnimation, outAnimation,
           completeInAnimation, progressChangeDuration, idleDuration, containerPanel, buttonWidget,
           rankDisplay1, rankDisplay2, rankTextLabel, newRankAnimation, waitBeforeButtonDuration)

    void ListOperations(OperationList& list) override;
    void OnCloseDialog() { closeDialog = true; }
    bool IsPanelOpen() const; // until the player closes it

private:
    using Feat = GameAchievementBase::AchievementChangedMessage;
    using Rank = KoruPlayerSettings::RankChangedMessage;

    void OnCreated() override;
    void OnFrame(float seconds) override;
    void OnFeat(const Feat& message);
    void OnRank(const Rank& message) { messages.push_back(message); }
    bool IsMessageCheckPossible() const;

    Routine ShowFeat(Feat message);
    Routine ShowExperience(Rank message);
    Routine ShowNewRank(Rank message);
    Routine ShowNote(float fillFrom, float fillTo, bool isComplete);

    KoruNotificationCenter::EventDispatcher events;
    std::deque<std::variant<Feat, Rank>> messages;
    RoutineHandle showing;
    bool closeDialog = false;
};
