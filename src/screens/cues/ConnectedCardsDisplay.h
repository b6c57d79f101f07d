#pragma once

#include "cues/CueParts.h"
#include "engine/widgets/Widget.h"
#include "screens/cues/CueCards.h"
#include "ui/navigation/UILayer.h"

// The part of one kind that is in use, or its empty place.
class ConnectedCardDisplayCard : public Component {
public:
    Ref<UISprite> picture;
    Ref<Label> kindLabel, nameLabel;
    Ref<UIStyledItem> glow;
    FIELDS(ConnectedCardDisplayCard, Component, picture, kindLabel, nameLabel, glow)

    void Init(const PartsConfig::Part& kind, const PoolCueDefinition* part, std::function<void()> onClick);
    void ListOperations(OperationList& list) override;
    void Callback_OnClick() { onClick(); }

private:
    std::function<void()> onClick;
};

// A line between two kinds of parts, and what the two in use share.
class UISynergyConnector : public Component {
public:
    Ref<Widget> lineSprite;
    Ref<Widget> count;
    Ref<Label> countLabel;
    FIELDS(UISynergyConnector, Component, lineSprite, count, countLabel)

    void Init(int synergy, Vector3 from, Vector3 to);
};

// A cue that is put together from parts, where the catalogue has such: which are in use, which of them play
// better together, and what all of it is worth.
class ConnectedCardsDisplay : public UILayer {
public:
    UIElementPool cardPool, connectorPool, scoreLinePool;
    Ref<Widget> containerWidget; // that the parts fill
    Ref<Label> totalScoreLabel;
    FIELDS(ConnectedCardsDisplay, UILayer, cardPool, connectorPool, scoreLinePool, containerWidget,
           totalScoreLabel)

    static void Open();
    void ListOperations(OperationList& list) override;
    void OnBack();

private:
    void OnEnabled() override { Start(DoShow()); }
    Routine DoShow();
    Vector3 PlaceOf(const PartsConfig::Part& kind) const;
    void Connect(const SynergyConfig::Connection& connection, const LevelPartsCollection& used);
    void ShowScore();
};
