#pragma once

#include "foundation/core/BehaviourSingleton.h"

#include <map>
#include <typeindex>

// Whatever travels over the event bus. It lives as long as the call that sends it.
class BusEvent {
public:
    virtual ~BusEvent() = default;
};

// The game's event bus: named messages for everybody, and event objects for those who listen for exactly
// their class. All is delivered inside the call; who starts to listen meanwhile still gets the event under
// way.
class KoruNotificationCenter : public BehaviourSingletonInit<KoruNotificationCenter> {
public:
    // One party's listeners. It leaves the bus when it goes.
    class EventDispatcher {
    public:
        EventDispatcher() = default;
        ~EventDispatcher();
        EventDispatcher(const EventDispatcher&) = delete;
        EventDispatcher& operator=(const EventDispatcher&) = delete;

        // The same target and method count once for a class.
        template<class E, class T, class Base>
        void AssignListener(T* target, void (Base::*method)(const E&)) {
            Assign(typeid(E), {ListenerKey(target, method), [target, method](const BusEvent& event) {
                                   (target->*method)(static_cast<const E&>(event));
                               }});
        }
        void NotifyListeners(std::type_index type, const BusEvent& event);

    private:
        friend class KoruNotificationCenter;
        struct EventDelegate {
            ListenerKey key;
            std::function<void(const BusEvent&)> onMessageCall;
        };
        using EventMap = std::map<std::type_index, std::vector<EventDelegate>>;
        void Assign(std::type_index type, EventDelegate listener);

        std::shared_ptr<EventMap> eventMap = std::make_shared<EventMap>();
        Ref<KoruNotificationCenter> bus;
    };

    Event<const std::string&> onMessage;
    EventDispatcher defaultEventDispatcher; // for listeners that stay; it is asked first

    void Broadcast(const std::string& message);
    void BroadcastEvent(const BusEvent& event);

    void AddEventDispatcher(EventDispatcher& dispatcher);
    void RemoveEventDispatcher(EventDispatcher& dispatcher); // one of its entries

    void ListOperations(OperationList& list) override; // the platform broadcasts by name
    void Init() override { AddEventDispatcher(defaultEventDispatcher); }

private:
    std::vector<EventDispatcher*> eventDispatchers; // none where one left during a delivery
    int deliveries = 0;
};
