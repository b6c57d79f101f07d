#include "screens/cues/CueCards.h"

#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "screens/cues/CueAction.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/CurrencySprite.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(InteractiveCueCard)
DESCRIBED(SimplifiedCueCard)
DESCRIBED(CueStatLine)
DESCRIBED(CueStats)

namespace {

bool IsForSale(const PoolCueDefinition& cue) {
    return cue.isPremium() && !cue.isOwned() && !cue.isPremiumLocked();
}

constexpr float lowHealth = 0.25f; // from here on a card speaks of the wear

// Cards on the way to the next level, or to the cue itself; or what its lock counts.
struct CueProgress {
    int held = 0, needed = 0;
};
CueProgress ProgressOf(const PoolCueDefinition& cue) {
    if (cue.isOwned())
        return {cue.collectableItem().currentLevelCollectedCount, cue.numCardsForNextUpgrade()};
    if (cue.isPremium())
        return {cue.premiumLockCondition.currentProgress(), cue.premiumLockCondition.totalProgress()};
    return {cue.minCards() - cue.cardsLeftToOwn(), cue.minCards()};
}

} // namespace

void ShowCueLook(const PoolCueDefinition& cue, const CueLook& look) {
    const std::string rarity = EnumText(cue.cardDefinition.type);
    UITools::ChangeSprite(look.sprite, cue.spriteName);
    Loc::ChangeText(look.name, cue.L10NCueName());
    Loc::ChangeText(look.rarity, L10N(rarity));
    UITools::ChangeStyle(Ref<Widget>(look.rarity.Get()), "Rarity." + rarity);
    UITools::ChangeStyle(look.glow, "Glow." + rarity);
}

void InteractiveCueCard::ListOperations(OperationList& list) {
    list.Add("OnClick", &InteractiveCueCard::OnClick);
}

void InteractiveCueCard::OnClick() {
    if (cue && onClick) onClick(*cue);
}

void InteractiveCueCard::Init(const PoolCueDefinition& newCue, OnCardClicked newOnClick) {
    cue = &newCue;
    onClick = std::move(newOnClick);
    sponsorPays = {};
    ShowCueLook(*cue, {cueSprite, nameLabel, rarityLabel, glow});
    FitPicture();
    Refresh();
}

void InteractiveCueCard::Refresh() {
    const bool isOwned = cue->isOwned(), isFull = cue->isMaxCollectableLevelReached();
    const bool isLent = cue->isBorrowed(), isForSale = IsForSale(*cue),
               isOpen = isOwned || isLent || isForSale;
    const auto [held, needed] = ProgressOf(*cue);
    UITools::SetActive(lockMark, !isOpen);
    ShowMarks();
    UITools::SetActive(newMark, isOwned && cue->isNew());
    UITools::SetActive(lentMark, isLent);
    UITools::SetAlpha(cueSprite, isOpen ? 1 : 0.35f);
    UITools::ChangeStyle(Ref<Widget>(nameLabel.Get()), isOpen ? "Text" : "Text.Disabled");
    Loc::ChangeText(levelLabel, isOwned  ? Loc::Format("Lv {0}", cue->currentLevel() + 1)
                                : isLent ? Loc::Format("{0} left", cue->borrowedGamesLeft())
                                         : L10N(""));
    const bool needsOneCard = !isOpen && !cue->isPremium() && needed == 1;
    Loc::ChangeText(seasonLabel, needsOneCard ? SeasonName(cue->season()) : L10N(""));
    UITools::SetActive(cardsBar, !needsOneCard);
    UITools::ChangeText(cardsLabel, isForSale || needsOneCard ? ""
                                    : isFull                  ? "max"
                                             : std::to_string(held) + "/" + std::to_string(needed));
    UITools::SetFill(cardsFill,
                     isForSale ? 0
                     : isFull || needed <= 0
                         ? 1
                         : std::clamp(static_cast<float>(held) / static_cast<float>(needed), 0.0f, 1.0f));
    UITools::ChangeSprite(cardsFill, cue->canBeUpgraded() ? "bar-green" : "bar-amber");
    UITools::SetActive(health, isOwned && !cue->isDefaultCue && CueHealth(*cue) <= lowHealth);
    UITools::SetFill(healthFill, CueHealth(*cue));
    ShowNote();
}

void InteractiveCueCard::ShowNote() {
    const auto left = TimeUntilReady(*cue);
    const bool isForSale = IsForSale(*cue);
    const SingleCurrencyPrice& price = isForSale ? cue->premiumPrice : sponsorPays;
    const bool isWorn = cue->isOwned() && cue->isBroken(), isPaid = !price.isFree();
    const int lasts = isPaid || CueHealth(*cue) > lowHealth ? 0 : MatchesTillWorn(*cue);
    const bool hasNote = left || isWorn || isPaid || lasts > 0;
    UITools::SetActive(note, hasNote);
    UITools::SetActive(Ref<Component>(qualityLabel.Get()), !hasNote);
    UITools::ChangeText(qualityLabel, std::lround(cue->CueQuality(cue->currentUpgradeableParam())));
    if (!hasNote) return;
    UITools::ChangeSprite(noteIcon, !cue->hasArrived()    ? "icon-next"
                                    : isWorn && !left     ? "icon-warn"
                                    : isWorn || lasts > 0 ? "icon-gear"
                                    : left                ? "icon-clock"
                                                          : CurrencySprite(price.currency));
    Loc::ChangeText(noteLabel, left     ? Loc::StrNotLoc(KoruFormat::FormatTimeSpan(*left))
                               : isWorn ? L10N("Worn out")
                               : lasts > 0
                                   ? Loc::Format(Loc::StrPlural("{0} match", lasts, "{0} matches"), lasts)
                               : isForSale ? Loc::StrNotLoc(KoruFormat::FormatPriceLong(price.cost))
                                           : Loc::Format("+{0}", KoruFormat::FormatPriceLong(price.cost)));
}

// Repairs, upgrades and deliveries go on meanwhile.
void InteractiveCueCard::OnFrame(float) {
    FitPicture();
    secondsTillRefresh -= GameClock::Current().RealDelta();
    if (!cue || !refreshesItself || secondsTillRefresh > 0) return;
    secondsTillRefresh = 1;
    Refresh();
}

void InteractiveCueCard::SetSponsor(const SingleCurrencyPrice& pays) {
    sponsorPays = pays;
    ShowMarks();
    ShowNote();
}

void InteractiveCueCard::SetChosen(bool chosen) {
    isChosen = chosen;
    ShowMarks();
}

void InteractiveCueCard::ShowMarks() const {
    if (cue)
        CueShopCardStylist::Apply(
            marks, {.isSelected = isChosen, .hasSponsorship = !sponsorPays.isFree(), .cueDef = cue});
}

// The cue ends at the card's edge, however wide that is.
void InteractiveCueCard::FitPicture() {
    const auto* card = Get<Widget>();
    if (!card || !cueSprite || card->Width() == widthOfPicture) return;
    const int before = std::exchange(widthOfPicture, card->Width());
    if (before == 0) return; // as it was drawn
    const float factor = static_cast<float>(widthOfPicture) / static_cast<float>(before);
    Transform& picture = cueSprite->GetTransform();
    picture.SetLocalPosition(picture.LocalPosition() * factor);
    picture.SetLocalScale(picture.LocalScale() * factor);
}

void SimplifiedCueCard::Init(const PoolCueDefinition& cue, bool isPassed) {
    ShowCueLook(cue, {cueImageSprite, {}, {}, glow});
    UITools::SetAlpha(cueImageSprite, isPassed ? 0.35f : 1);
    UITools::SetActive(passedMark, isPassed);
}

void CueStatLine::Init(const PoolCueDefinition& cue, CuProperty property, bool showsNext,
                       const ChalkDefinition* chalk, const PoolCueDefinition* other) {
    const auto now = cue.GetDisplayProperties(property);
    const auto next = showsNext ? cue.GetDisplayProperties(cue.nextUpgradeableParam(), property) : now;
    const auto& training = CueBoosts::Current().training;
    const float chalked = chalk ? chalk->GetValueAmountForProperty(property) : 0;
    float bonus = ((training ? training(property) : 0) + chalked) / 100;
    if (!ChalkDefinitionDB::instance()->canTotalStatsGoOver100)
        bonus = std::clamp(bonus, 0.0f, std::max(0.0f, 1 - now.fill));
    const long added = std::max(0L, std::lround(next.displayValue) - std::lround(now.displayValue));
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(property).ToSentence());
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(now.displayValue + 100 * bonus)));
    if (chalk) // what it adds stands alone: the next level's gain is the green end of the bar
        ShowAdded(std::lround(chalked), "Text.Bonus");
    else
        ShowAdded(added);
    UITools::SetFill(fill, now.fill);
    UITools::SetActive(Ref<Component>(bonusFill.Get()), bonus > 0);
    UITools::SetFill(bonusFill, now.fill + bonus);
    UITools::SetActive(Ref<Component>(nextFill.Get()), added > 0);
    UITools::SetFill(nextFill, next.fill + bonus);
    UITools::SetActive(Ref<Component>(mostFill.Get()), true);
    UITools::SetFill(mostFill, cue.GetDisplayProperties(cue.maxUpgradeableParam(), property).fill);
    UITools::SetActive(Ref<Component>(lossFill.Get()), false);
    UITools::SetActive(Ref<Component>(mark.Get()), other);
    if (other && mark && fill)
        UITools::SetPositionX(Ref<Widget>(mark.Get()), (other->GetDisplayProperties(property).fill - 0.5f) *
                                                           static_cast<float>(fill->Width()));
}

void CueStatLine::ShowAdded(long points, const char* gainStyle) {
    UITools::ChangeText(addedLabel, points == 0 ? "" : UITools::SignedToString(static_cast<double>(points)));
    UITools::ChangeStyle(Ref<Widget>(addedLabel.Get()), points < 0 ? "Text.Warning" : gainStyle);
}

void CueStatLine::ShowChange(const DisplayPropertiesForParam& now, float points) {
    const float after = now.fill + points / 100;
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(now.property).ToSentence());
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(now.displayValue)));
    ShowAdded(std::lround(points));
    UITools::SetFill(fill, std::min(now.fill, after));
    UITools::SetActive(Ref<Component>(nextFill.Get()), points > 0);
    UITools::SetFill(nextFill, after);
    UITools::SetActive(Ref<Component>(lossFill.Get()), points < 0);
    UITools::SetFill(lossFill, now.fill);
}

void CueStatLine::ShowBetween(const DisplayPropertiesForParam& from, const DisplayPropertiesForParam& to,
                              float part) {
    const auto now = from + (to - from) * part;
    const long added = std::max(0L, std::lround(to.displayValue - from.displayValue));
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(from.property).ToSentence());
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(now.displayValue)));
    ShowAdded(added);
    UITools::SetFill(fill, from.fill);
    UITools::SetActive(Ref<Component>(nextFill.Get()), added > 0);
    UITools::SetFill(nextFill, now.fill);
}

void CueStats::SetCue(const PoolCueDefinition& cue, bool showsNext, const ChalkDefinition* chalk,
                      const PoolCueDefinition* other) {
    lines.ClearPool(false);
    for (const auto& shown : cue.config().displayProperties)
        if (auto* line = lines.NextElement<CueStatLine>())
            line->Init(cue, shown.property, showsNext, chalk, other);
    lines.HideUnused();
    lines.RepositionTable(true);
}

Routine CueStats::DoShowLines(float each) {
    const auto shown = lines.UsedObjects();
    for (const auto& line : shown)
        UITools::SetActive(line, false);
    for (const auto& line : shown) {
        co_await RealSeconds{each};
        UITools::SetActive(line, true);
        UISounds::Play("tick");
    }
}
