#include "foundation/analytics/Analytics.h"

void Analytics::EventBase::Send() {
    if (KoruNotificationCenter* bus = KoruNotificationCenter::instance()) bus->BroadcastEvent(*this);
}
