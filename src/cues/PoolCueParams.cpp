#include "cues/PoolCueParams.h"

namespace {

using Member = float PoolCueParams::*;
struct Members {
    Member value = nullptr, stats = nullptr;
};

Members MembersFor(CuProperty property) {
    switch (property) {
    case CuProperty::Spin:
        return {&PoolCueParams::spin, &PoolCueParams::spinStats};
    case CuProperty::A_i_m:
    case CuProperty::A_i_mSeparate3D:
    case CuProperty::A_i_mSeparate2D:
        return {&PoolCueParams::aimLength, &PoolCueParams::aimLengthStats};
    case CuProperty::Power:
        return {&PoolCueParams::power, &PoolCueParams::powerStats};
    case CuProperty::AddedTime:
        return {&PoolCueParams::extraTime, &PoolCueParams::extraTimeStats};
    case CuProperty::A_i_mDst:
        return {&PoolCueParams::aimDistance, &PoolCueParams::aimDistanceStats};
    case CuProperty::A_i_mBack:
        return {&PoolCueParams::aimBack, &PoolCueParams::aimBackStats};
    case CuProperty::Break:
        return {&PoolCueParams::breakPower, &PoolCueParams::breakPowerStats};
    default:
        return {};
    }
}

} // namespace

float PoolCueParams::GetValueForPropertyType(CuProperty property) const {
    const Member member = MembersFor(property).value;
    return member ? this->*member : 0;
}

float PoolCueParams::GetStatsValueForPropertyType(CuProperty property) const {
    const Member member = MembersFor(property).stats;
    return member ? this->*member : 0;
}

void PoolCueParams::SetValueForPropertyType(CuProperty property, float value) {
    if (const Member member = MembersFor(property).value) this->*member = value;
}

void PoolCueParams::SetStatsValueForPropertyType(CuProperty property, float value) {
    if (const Member member = MembersFor(property).stats) this->*member = value;
}

PoolCueParams operator*(PoolCueParams params, float factor) {
    for (const CuProperty property :
         {CuProperty::Spin, CuProperty::A_i_m, CuProperty::Power, CuProperty::AddedTime, CuProperty::A_i_mDst,
          CuProperty::A_i_mBack, CuProperty::Break})
        params.*MembersFor(property).stats *= factor;
    return params;
}
