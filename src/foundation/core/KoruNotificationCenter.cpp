/*
 * Delivers named messages and typed events inside the call that sends them. A broadcast walks the
 * registered dispatchers, and each looks up the listeners stored under the event's exact class. A
 * dispatcher that leaves during a delivery only blanks its entry, so running loops keep their
 * indices; the outermost broadcast then sweeps out the blanks.
 */
#include "foundation/core/KoruNotificationCenter.h"

#include "engine/core/Operations.h"

#include <algorithm>

// One dispatcher may have been added several times, and each removal takes a single entry, hence
// the loop. It ends during a delivery too, since a blanked entry no longer matches.
KoruNotificationCenter::EventDispatcher::~EventDispatcher() {
    if (!bus) return;
    while (std::ranges::find(bus->eventDispatchers, this) != bus->eventDispatchers.end())
        bus->RemoveEventDispatcher(*this);
}

void KoruNotificationCenter::EventDispatcher::Assign(std::type_index type, EventDelegate listener) {
    std::vector<EventDelegate>& list = (*eventMap)[type];
    if (std::ranges::find(list, listener.key, &EventDelegate::key) == list.end())
        list.push_back(std::move(listener));
}

void KoruNotificationCenter::EventDispatcher::NotifyListeners(std::type_index type, const BusEvent& event) {
    const std::shared_ptr<EventMap> map = eventMap; // a listener may end the dispatcher
    const auto found = map->find(type);
    if (found == map->end()) return;
    for (size_t i = 0; i < found->second.size(); i++) {
        // A copy, because the listener may add others to this list and so move its storage.
        const EventDelegate listener = found->second[i];
        if (!listener.key.IsAlive()) continue;
        // One failing listener must not keep the event from the rest, nor BroadcastEvent from
        // counting its delivery down.
        try {
            listener.onMessageCall(event);
        } catch (...) {
            LogEscapedError("ERROR IN DELEGATE");
        }
    }
}

void KoruNotificationCenter::ListOperations(OperationList& list) {
    list.Add("Broadcast", &KoruNotificationCenter::Broadcast);
}

void KoruNotificationCenter::Broadcast(const std::string& message) {
    Log::Info("KoruNotificationCenter.Broadcast('" + message + "')");
    onMessage(message);
}

void KoruNotificationCenter::BroadcastEvent(const BusEvent& event) {
    deliveries++;
    for (size_t i = 0; i < eventDispatchers.size(); i++)
        if (eventDispatchers[i]) eventDispatchers[i]->NotifyListeners(typeid(event), event);
    if (--deliveries == 0) std::erase(eventDispatchers, nullptr);
}

void KoruNotificationCenter::AddEventDispatcher(EventDispatcher& dispatcher) {
    dispatcher.bus = this;
    eventDispatchers.push_back(&dispatcher);
}

void KoruNotificationCenter::RemoveEventDispatcher(EventDispatcher& dispatcher) {
    const auto found = std::ranges::find(eventDispatchers, &dispatcher);
    if (found == eventDispatchers.end()) return;
    *found = nullptr;
    if (deliveries == 0) eventDispatchers.erase(found);
}
