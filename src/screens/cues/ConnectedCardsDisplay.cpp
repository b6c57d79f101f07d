/*
 * Draws the kinds of parts as cards on a grid, joins them with lines that carry their synergy, and
 * adds up the stats of the resulting cue. DoShow does this whenever the screen is enabled: it
 * first has a part selected for each kind, then takes the collection in use, and builds cards,
 * lines and score from it. Cards and lines both get their places from PlaceOf, which keeps the
 * lines attached to the cards. A click on a card opens the shop for its kind of part.
 */
#include "screens/cues/ConnectedCardsDisplay.h"

#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/Operations.h"
#include "screens/cues/CueShopScrollingScreen.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(ConnectedCardDisplayCard)
DESCRIBED(UISynergyConnector)
DESCRIBED(ConnectedCardsDisplay)

void ConnectedCardDisplayCard::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &ConnectedCardDisplayCard::Callback_OnClick);
}

void ConnectedCardDisplayCard::Init(const PartsConfig::Part& kind, const PoolCueDefinition* part,
                                    std::function<void()> newOnClick) {
    onClick = std::move(newOnClick);
    Loc::ChangeText(kindLabel, L10N(kind.displayName));
    Loc::ChangeText(nameLabel, part ? part->L10NCueName() : L10N("None yet"));
    // The picture is hidden for a kind without a part, and its sprite is then left alone because
    // there is none to read.
    UITools::SetActive(Ref<Component>(picture.Get()), part);
    if (part) UITools::ChangeSprite(picture, part->spriteName);
    // An empty place glows like a Normal card. The style name is put together from the enum's
    // text, so the styles must be named to match.
    const CollectableCardType rarity = part ? part->cardDefinition.type : CollectableCardType::Normal;
    UITools::ChangeStyle(glow, "Glow." + std::string(EnumText(rarity)));
}

void UISynergyConnector::Init(int synergy, Vector3 from, Vector3 to) {
    UITools::LineLocalSpace(lineSprite, from, to, 5000);
    // The line stays visible without synergy; just its number goes. The number sits halfway
    // between the ends: from x 100 to x 300 it is at 200.
    UITools::SetActive(Ref<Component>(count.Get()), synergy > 0);
    UITools::ChangeText(countLabel, "+" + std::to_string(synergy));
    UITools::SetPosition(count, (from + to) / 2);
}

void ConnectedCardsDisplay::ListOperations(OperationList& list) {
    list.Add("OnBack", &ConnectedCardsDisplay::OnBack);
}
void ConnectedCardsDisplay::OnBack() { NavigationManager::instance()->Pop(); }
void ConnectedCardsDisplay::Open() { NavigationManager::Open<ConnectedCardsDisplay>(); }

Routine ConnectedCardsDisplay::DoShow() {
    co_await EndOfFrame{}; // now the screen knows its size
    const PoolCueConfig& catalogue = *PoolCueConfig::instance();
    cardPool.ClearPool(false);
    connectorPool.ClearPool(false);
    // Selecting comes before the collection in use is fetched, so that the cards, synergies and
    // score below already count the parts selected here.
    for (const PartsConfig::Part& kind : catalogue.partsConfig.parts)
        catalogue.GetPartsCollection(kind.itemType).SelectPartIfNeeded();
    const LevelPartsCollection used = catalogue.GetUsedLevelPartsCollection();
    for (const PartsConfig::Part& kind : catalogue.partsConfig.parts) {
        auto* card = cardPool.NextElement<ConnectedCardDisplayCard>();
        if (!card) break;
        // A kind may have no part in use. The card is still drawn, as an empty place that can be
        // clicked to reach the shop.
        const auto* part = used.PartForItemType(kind.itemType);
        card->Init(kind, part ? part->part : nullptr,
                   [type = kind.itemType] { CueShopScrollingScreen::OpenParts(type); });
        card->GetTransform().SetLocalPosition(PlaceOf(kind));
    }
    for (const SynergyConfig::Connection& connection : catalogue.synergyConfig.connections)
        Connect(connection, used);
    cardPool.HideUnused();
    connectorPool.HideUnused();
    ShowScore();
}

// Rows from the top, columns from the left.
Vector3 ConnectedCardsDisplay::PlaceOf(const PartsConfig::Part& kind) const {
    // The grid is as large as the highest row and column among the kinds, both counted from 0.
    // Starting at 1 keeps the divisions below from dividing by zero.
    int rows = 1, columns = 1;
    for (const PartsConfig::Part& each : PoolCueConfig::instance()->partsConfig.parts) {
        rows = std::max(rows, each.row + 1);
        columns = std::max(columns, each.column + 1);
    }
    const auto share = [](int place, int count) {
        // The middle of a cell as a share of the container, measured from its centre. With three
        // columns, column 0 gives 0.5 / 3 - 0.5, about -0.33, column 1 gives 0 and column 2 about
        // 0.33; in a container 900 wide that is -300, 0 and 300. Rows are negated below, because y
        // grows upwards while rows count downwards.
        return (static_cast<float>(place) + 0.5f) / static_cast<float>(count) - 0.5f;
    };
    return {share(kind.column, columns) * static_cast<float>(containerWidget->Width()),
            -share(kind.row, rows) * static_cast<float>(containerWidget->Height()), 0};
}

// From edge to edge: of neighbours the sides that face each other, else below and above.
void ConnectedCardsDisplay::Connect(const SynergyConfig::Connection& connection,
                                    const LevelPartsCollection& used) {
    const PartsConfig& kinds = PoolCueConfig::instance()->partsConfig;
    const PartsConfig::Part *one = kinds.GetPartInfluenceConfig(connection.item1),
                            *other = kinds.GetPartInfluenceConfig(connection.item2);
    // A line is taken from the pool only if both kinds are known; otherwise a row of the pool
    // would be used up without ends to join.
    auto* line = one && other ? connectorPool.NextElement<UISynergyConnector>() : nullptr;
    if (!line) return;
    const Vector3 side{cardPool.templateWidth() / 2, 0, 0}, height{0, cardPool.templateHeight() / 2, 0};
    Vector3 from = PlaceOf(*one), to = PlaceOf(*other);
    // With one in column 0 and other in column 1, way is 1: the line leaves the right edge of the
    // first card and meets the left edge of the second. In reverse order both signs flip.
    if (one->row == other->row && std::abs(one->column - other->column) == 1) {
        const float way = one->column < other->column ? 1.0f : -1.0f;
        from += side * way;
        to += side * -way;
    } else {
        // The lower card, which has the larger row, is joined at its top edge and the upper card
        // at its bottom edge. Cards of the same row that aren't neighbours fail both comparisons,
        // so their line runs from bottom edge to bottom edge.
        from += height * (one->row > other->row ? 1.0f : -1.0f);
        to += height * (one->row < other->row ? 1.0f : -1.0f);
    }
    line->Init(connection.TotalSynergy(used), from, to);
}

void ConnectedCardsDisplay::ShowScore() {
    const PoolCueConfig& catalogue = *PoolCueConfig::instance();
    const PoolCueProperties cue = catalogue.GetUsedCueProperties();
    float sum = 0;
    scoreLinePool.ClearPool(false);
    for (const auto& shown : catalogue.displayProperties) {
        const auto value = cue.GetDisplayProperties(shown.property);
        // Counted before a line is asked for, so the total is complete even if the pool has no
        // line to give.
        sum += value.displayValue;
        if (auto* line = scoreLinePool.NextElement<CueStatLine>()) line->ShowBetween(value, value, 1);
    }
    scoreLinePool.HideUnused();
    // With keepQualityTo100 the total is the average, else the plain sum, rounded down in both
    // cases. Stats of 60, 71, 80 and 90 give 301 / 4, shown as 75, or else 301. The count is at
    // least 1, so an empty list of properties gives 0 and no division by zero.
    const auto count = static_cast<float>(std::max<size_t>(1, catalogue.displayProperties.size()));
    UITools::ChangeText(totalScoreLabel,
                        static_cast<int64_t>(std::floor(sum / (catalogue.keepQualityTo100 ? count : 1))));
}
