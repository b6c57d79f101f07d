#include "table/LevelPropsDB.h"

#include <algorithm>

DESCRIBED(LevelPropsDB)

const LevelPropsDB::CityProp* LevelPropsDB::GetCityProp(const std::string& name) const {
    const auto found = std::ranges::find(cityProps, name, &CityProp::itemName);
    return found == cityProps.end() ? nullptr : &*found;
}
