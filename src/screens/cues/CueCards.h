#pragma once

#include "cues/CueProperty.h"
#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "screens/cues/CueShopCardStylist.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class ChalkDefinition;
struct DisplayPropertiesForParam;
class Label;
class PoolCueDefinition;
class UISprite;
class UIStyledItem;

// How a cue looks wherever it is shown.
struct CueLook {
    Ref<UISprite> sprite;
    Ref<Label> name, rarity;
    Ref<UIStyledItem> glow;
};
void ShowCueLook(const PoolCueDefinition& cue, const CueLook& look);

// A cue in a list: its look, rarity and level, the cards on the way to the next, and how it is today.
class InteractiveCueCard : public Component {
public:
    Ref<UISprite> cueSprite, cardsFill;
    Ref<Label> nameLabel, rarityLabel, levelLabel, cardsLabel;
    Ref<UIStyledItem> glow;
    Ref<SceneObject> lockMark, newMark, lentMark;
    std::vector<CueShopCardStylist> marks; // all others
    Ref<SceneObject> note;                 // what keeps the cue from being played, or what its sponsor pays
    Ref<UISprite> noteIcon, healthFill;
    Ref<Label> noteLabel, qualityLabel; // which stands there when nothing else is to be said
    Ref<Label> seasonLabel;             // of a cue that a single card brings, instead of a count of one
    Ref<SceneObject> cardsBar;
    Ref<SceneObject> health; // of a cue that wears out
    FIELDS(InteractiveCueCard, Component, cueSprite, cardsFill, nameLabel, rarityLabel, levelLabel,
           cardsLabel, glow, lockMark, newMark, lentMark, marks, note, noteIcon, noteLabel, qualityLabel,
           seasonLabel, cardsBar, health, healthFill)

    using OnCardClicked = std::function<void(const PoolCueDefinition&)>;
    void Init(const PoolCueDefinition& cue, OnCardClicked onClick);
    void Refresh();
    bool refreshesItself = true; // not while somebody else tells what it shows
    void SetChosen(bool chosen);
    void SetSponsor(const SingleCurrencyPrice& pays); // for a match with this cue
    const PoolCueDefinition* Cue() const { return cue; }

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void OnFrame(float) override;
    void ShowMarks() const;
    void ShowNote();
    void FitPicture();

    const PoolCueDefinition* cue = nullptr;
    bool isChosen = false;
    int widthOfPicture = 0; // the card's, when it was fitted
    SingleCurrencyPrice sponsorPays;
    float secondsTillRefresh = 0;
    OnCardClicked onClick;
};

// A cue that is to be won, and whether it was.
class SimplifiedCueCard : public Component {
public:
    Ref<UISprite> cueImageSprite;
    Ref<UIStyledItem> glow;
    Ref<SceneObject> passedMark;
    FIELDS(SimplifiedCueCard, Component, cueImageSprite, glow, passedMark)

    void Init(const PoolCueDefinition& cue, bool isPassed);
};

// One stat of a cue: what chalk and training add, in green what its next level does, faintly how far it can
// go, and a mark where another cue stands.
class CueStatLine : public Component {
public:
    Ref<Label> nameLabel, valueLabel, addedLabel;
    Ref<UISprite> fill, bonusFill, nextFill, mostFill, lossFill, mark;
    FIELDS(CueStatLine, Component, nameLabel, valueLabel, addedLabel, fill, bonusFill, nextFill, mostFill,
           lossFill, mark)

    void Init(const PoolCueDefinition& cue, CuProperty property, bool showsNext, const ChalkDefinition* chalk,
              const PoolCueDefinition* other);
    // On its way from one level to another; `part` from 0 to 1.
    void ShowBetween(const DisplayPropertiesForParam& from, const DisplayPropertiesForParam& to, float part);
    // What a change of so many points does to it: green for a gain, red for a loss.
    void ShowChange(const DisplayPropertiesForParam& now, float points);

private:
    void ShowAdded(long points, const char* gainStyle = "Text.Gain");
};

// All stats of a cue.
class CueStats : public Component {
public:
    UIElementPool lines;
    FIELDS(CueStats, Component, lines)

    void SetCue(const PoolCueDefinition& cue, bool showsNext, const ChalkDefinition* chalk = nullptr,
                const PoolCueDefinition* other = nullptr);
    Routine DoShowLines(float each); // one after another
};
