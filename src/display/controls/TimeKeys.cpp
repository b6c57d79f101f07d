#include "display/controls/TimeKeys.h"

#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "foundation/core/ConfigBase.h"
#include "play/PoolGameParams.h"
#include "play/PoolStarter.h"

DESCRIBED(TimeKeys)

void TimeKeys::OnFrame(float) {
    const PoolStarter* hall = ConfigBase::instance()->debug() ? GetScene().Find<PoolStarter>() : nullptr;
    if (!hall) return;
    // Somebody at another device would go on at his own speed; in the sandbox these keys say how hard a pot
    // is.
    const PoolGameParams& params = *hall->gameParams;
    if (params.matchType == PoolGameParams::MatchType::Multiplayer ||
        params.matchRules == PoolGameParams::GameRules::Sandbox)
        return;
    constexpr float parts[] = {1, 2, 3, 4, 5, 6, 7, 8, 16};
    GameClock& clock = GameClock::Current();
    for (int i = 0; i < 9; i++)
        if (Input::Current().WasKeyPressed('1' + i)) clock.SetScale(speed = 1 / parts[i]);
    if (Input::Current().WasKeyPressed('p')) clock.SetScale(clock.Scale() > 0 ? 0 : speed);
}
