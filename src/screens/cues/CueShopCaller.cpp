#include "screens/cues/CueShopCaller.h"

#include "cues/CueEvents.h"
#include "cues/PoolCueConfig.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/switches/KoruTest.h"
#include "screens/cues/CueBoughtScreen.h"
#include "screens/cues/CueShops.h"
#include "screens/cues/UpgradeCardDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/TrainerDialogLayer.h"

#include <algorithm>

DESCRIBED(CueShopCaller)

namespace {

PoolCueConfig::Cues ShownCues(bool (*test)(const PoolCueDefinition&)) {
    PoolCueConfig::Cues cues = PoolCueConfig::instance()->collectableCuesNoHidden();
    std::erase_if(cues, [test](const PoolCueDefinition* cue) { return !test(*cue); });
    return cues;
}

const char* ColorOf(const PoolCueDefinition& cue) {
    switch (cue.cardDefinition.type) {
    case CollectableCardType::Normal:
        return "DF815D";
    case CollectableCardType::Rare:
        return "9B9BD2";
    case CollectableCardType::Epic:
        return "C4CC43";
    }
    return "000000";
}

} // namespace

void CueShopCaller::OnStarted() {
    otherCatalogue = PoolCueConfig::onConfigPathChanged().Subscribe([this] {
        messages.clear();
        lockedAtStart.clear();
        notBorrowedAtStart.clear();
        knowsLocks = false;
    });
    events.AssignListener(this, &CueShopCaller::OnChallengesEvent);
    events.AssignListener(this, &CueShopCaller::OnNewCueEvent);
    events.AssignListener(this, &CueShopCaller::OnUpgradableCueEvent);
    events.AssignListener(this, &CueShopCaller::OnCueImportedEvent);
    events.AssignListener(this, &CueShopCaller::OnCueUpgradedEvent);
    KoruNotificationCenter::instance()->AddEventDispatcher(events);
    // What was finished while the game was off.
    for (const PoolCueDefinition* cue : ShownCues([](const PoolCueDefinition& each) {
             return each.isOwned() && each.collectableItem().isUpgrading && !each.isUpgrading() &&
                    !each.isUpgradeSeen();
         }))
        AddMessage(MessageType::CueUpgraded, *cue);
}

bool CueShopCaller::IsTold(MessageType type) const {
    switch (type) {
    case MessageType::CueUpgrades:
        return KoruTest::pushToShopAfterUpgradable();
    case MessageType::CuesUnlocked:
    case MessageType::CuesBorrowed:
        return KoruTest::pushToShopAfterStage();
    case MessageType::NewCuesOwned:
        return KoruTest::pushToShopAfterNew();
    case MessageType::CuesImported:
        return KoruTest::pushToShopAfterImported();
    case MessageType::CueUpgraded:
        return KoruTest::pushToShopAfterUpgrade();
    }
    return false;
}

void CueShopCaller::AddMessage(MessageType type, const PoolCueDefinition& cue) {
    if (!IsTold(type)) return;
    messages.push_back({type, &cue});
    std::ranges::stable_sort(messages, {}, [this](const Message& message) {
        return std::ranges::find(priorityQueue, message.type) - priorityQueue.begin();
    });
    topLayer = nullptr;
}

// At every change of screens, and at news while one of the named ones is open.
void CueShopCaller::OnFrame(float) {
    const NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    if (const auto* told = top && !messages.empty() ? top->Get<CueBoughtScreen>() : nullptr)
        std::erase_if(messages, [told](const Message& message) {
            return message.cue == told->Cue() && message.type != MessageType::CueUpgraded;
        });
    if (top == topLayer) return;
    topLayer = top;
    if (top && top->name == careerScreen && TellOfOpenedLocks()) return;
    if (!top || messages.empty() || !std::ranges::count(showScreens, top->name)) return;
    const Message first = messages.front();
    messages.clear();
    Play(first);
}

// Only shops that sell whole cues have locks.
bool CueShopCaller::TellOfOpenedLocks() {
    const PoolCueConfig& catalogue = *PoolCueConfig::instance();
    if (!std::exchange(knowsLocks, true)) {
        catalogue.SaveLockedState();
        return false;
    }
    if (catalogue.isCardShopEnabled || !KoruTest::showNewCues() || !CuesArrivedDialog::IsThereNews())
        return false;
    CuesArrivedDialog::Open();
    return true;
}

void CueShopCaller::Play(const Message& message) const {
    using Page = CueShopScrollingScreen::CuesPool;
    using News = CueBoughtScreen::News;
    const PoolCueDefinition& cue = *message.cue;
    switch (message.type) {
    case MessageType::CueUpgraded:
        if (!cue.isUpgradeSeen()) UpgradeCardDialog::Show(cue);
        return;
    case MessageType::CueUpgrades:
        if (!ConfigBase::instance()->isCollectingWithStarsEnabled()) CueShopScrollingScreen::Open(&cue);
        return;
    case MessageType::CuesUnlocked:
        ShowCueInShop(cue, Page::All);
        return TrainerDialogLayer::instance()->ShowOk(
            Loc::Format("Congratulations! you have unlocked the [{0}]{1}[-]!", ColorOf(cue), cue.cueName),
            L10N("ok").ToSentence(), {});
    case MessageType::CuesBorrowed:
        return ShowCueInShop(cue, Page::All);
    case MessageType::NewCuesOwned:
        return CueBoughtScreen::Show(cue, News::Bought);
    case MessageType::CuesImported:
        return CueBoughtScreen::Show(cue, News::Arrived);
    }
}

// ---- Where news come from ----

void CueShopCaller::OnChallengesEvent(const Analytics::ChallengesEvent& event) {
    using EventType = Analytics::ChallengesEvent::EventType;
    if (event.eventType == EventType::CueStarsIncrease) return; // the win follows, with what its goals bring
    const auto isLocked = [](const PoolCueDefinition& cue) {
        return cue.isPremium() && cue.isPremiumLocked();
    };
    const auto isNotBorrowed = [](const PoolCueDefinition& cue) { return !cue.isBorrowed(); };
    if (event.eventType == EventType::Start) {
        lockedAtStart = ShownCues(isLocked);
        notBorrowedAtStart = ShownCues(isNotBorrowed);
        return;
    }
    for (const PoolCueDefinition* cue : std::exchange(lockedAtStart, {}))
        if (!isLocked(*cue)) AddMessage(MessageType::CuesUnlocked, *cue);
    for (const PoolCueDefinition* cue : std::exchange(notBorrowedAtStart, {}))
        if (cue->isBorrowed()) AddMessage(MessageType::CuesBorrowed, *cue);
}

void CueShopCaller::OnNewCueEvent(const Analytics::CueOwnedEvent& event) {
    const auto* cue = event.cue.As<PoolCueDefinition>();
    if (cue && !event.isPurchased) AddMessage(MessageType::NewCuesOwned, *cue);
}

void CueShopCaller::OnUpgradableCueEvent(const Analytics::CueUpgradeAvailableEvent& event) {
    if (const auto* cue = event.cue.As<PoolCueDefinition>()) AddMessage(MessageType::CueUpgrades, *cue);
}

void CueShopCaller::OnCueImportedEvent(const CueImportedEvent& event) {
    AddMessage(MessageType::CuesImported, event.cue);
}

void CueShopCaller::OnCueUpgradedEvent(const CueUpgradedEvent& event) {
    AddMessage(MessageType::CueUpgraded, event.cue);
}
