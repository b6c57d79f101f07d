/*
 * Resolves the rooms position name: a property's value first, else the configuration's, else
 * "Rooms".
 */
#include "foundation/switches/KoruTest.h"

#include "foundation/core/ConfigBase.h"

std::string KoruTest::roomsPositionName() {
    const std::string& configured = ConfigBase::instance()->roomsPositionOnServer;
    return KoruAB::GetString("roomsPositionName", configured.empty() ? "Rooms" : configured);
}
