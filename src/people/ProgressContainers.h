#pragma once

#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class Label;
class UISprite;
class Widget;
struct BossDefinition;
struct CareerPoolAIPlayer;
struct CityDefinition;

// One of a city's crew in the small row: beaten, next, or further on.
class ProgressContainerAvatar : public Component {
public:
    enum class StyleType { Selected, NotAvailable, Passed };
    friend ENUM_NAMES(StyleType, Selected, NotAvailable, Passed);
    struct StyleDefinition {
        StyleType styleType = StyleType::Selected;
        UIStyledItem::StyleSet style;
        FIELDS(StyleDefinition, NoBase, styleType, style)
    };
    std::vector<Ref<Widget>> widgetsToHide;
    std::vector<Ref<UISprite>> avatarSprite;
    std::vector<Ref<Label>> nameLabel;
    std::vector<StyleDefinition> styles;
    FIELDS(ProgressContainerAvatar, Component, widgetsToHide, avatarSprite, nameLabel, styles)

    void Init(const BossDefinition& boss);
    void SetStyle(StyleType type);
    const StyleDefinition* GetStyle(StyleType type) const; // the first one; none when there is none
    const BossDefinition* boss() const { return boss_; }

private:
    const BossDefinition* boss_ = nullptr;
};

// A piece of the way from one to the next.
class ProgressDot : public Component {
public:
    std::vector<Ref<Widget>> widgetsToHide;
    UIStyledItem::StyleSet activeStyle, notActiveStyle;
    FIELDS(ProgressDot, Component, widgetsToHide, activeStyle, notActiveStyle)

    void Init(bool useActiveStyle);
};

// How far the player has come with a city's crew.
class BossScreenProgressContainer : public Component {
public:
    UIElementPool dotPool, cardPool;
    int dotsBetweenCards = 3, spaceBetweenCards = 100;
    FIELDS(BossScreenProgressContainer, Component, dotPool, cardPool, dotsBetweenCards, spaceBetweenCards)

    void Init(CityDefinition& city);
    ProgressContainerAvatar* GetAvatarForPlayer(const CareerPoolAIPlayer& player) const; // or none
};

class SmallPlayerCard : public Component {
public:
    Ref<UISprite> avatarSprite;
    Ref<Label> avatarName;
    std::vector<Ref<Widget>> resetAlphaScale, hideWidgets;
    UIStyledItem::StyleSet selectedStyle;
    Ref<SceneObject> passedParts;
    FIELDS(SmallPlayerCard, Component, avatarSprite, avatarName, resetAlphaScale, hideWidgets, selectedStyle,
           passedParts)

    std::shared_ptr<const CareerPoolAIPlayer> player;
    void Init(std::shared_ptr<const CareerPoolAIPlayer> newPlayer);
    void SetSelected(bool isSelected);
};

// Opponents side by side, one of them marked.
class PlayerProgressContainer : public Component {
public:
    struct PlayerDefinition {
        std::shared_ptr<const CareerPoolAIPlayer> aiPlayer;
        const std::shared_ptr<const CareerPoolAIPlayer>& player() const { return aiPlayer; }
    };
    UIElementPool playersPool;
    int padding = 10;
    FIELDS(PlayerProgressContainer, Component, playersPool, padding)

    void Init(const std::vector<PlayerDefinition>& players);
    void SetCardSelected(const CareerPoolAIPlayer* player);
    SmallPlayerCard* GetCard(const CareerPoolAIPlayer* player) const; // none when he has none
};
