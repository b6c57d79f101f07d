#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/KoruNotificationCenter.h"

#include <string>
#include <vector>

class PoolCueDefinition;
struct CueImportedEvent;
struct CueUpgradedEvent;

// News of cues, told when the player is back on one of the named screens. Of what has gathered meanwhile only
// the most important piece is told: nobody is kept from playing. Each kind has a switch.
class CueShopCaller : public Component {
public:
    enum class MessageType {
        CueUpgrades,
        CuesUnlocked,
        NewCuesOwned,
        CuesImported,
        CuesBorrowed,
        CueUpgraded
    };
    friend ENUM_NAMES(MessageType, CueUpgrades, CuesUnlocked, NewCuesOwned, CuesImported, CuesBorrowed,
                      CueUpgraded);

    std::vector<std::string> showScreens;
    std::vector<MessageType> priorityQueue; // the first is the most important
    std::string careerScreen;               // where one hears that more cues can be had
    FIELDS(CueShopCaller, Component, showScreens, priorityQueue, careerScreen)

    void AddMessage(MessageType type, const PoolCueDefinition& cue);

private:
    struct Message {
        MessageType type;
        const PoolCueDefinition* cue;
    };

    void OnStarted() override;
    void OnFrame(float) override;
    bool IsTold(MessageType type) const;
    void Play(const Message& message) const;
    bool TellOfOpenedLocks();

    void OnChallengesEvent(const Analytics::ChallengesEvent& event);
    void OnNewCueEvent(const Analytics::CueOwnedEvent& event);
    void OnUpgradableCueEvent(const Analytics::CueUpgradeAvailableEvent& event);
    void OnCueImportedEvent(const CueImportedEvent& event);
    void OnCueUpgradedEvent(const CueUpgradedEvent& event);

    KoruNotificationCenter::EventDispatcher events;
    std::vector<Message> messages;
    std::vector<const PoolCueDefinition*> lockedAtStart, notBorrowedAtStart; // of the stage that is played
    const void* topLayer = nullptr;                                          // that was looked at last
    bool knowsLocks = false;
    Subscription otherCatalogue;
};
