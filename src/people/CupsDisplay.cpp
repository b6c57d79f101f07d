#include "people/CupsDisplay.h"

#include "engine/text/Format.h"
#include "foundation/core/RealTime.h"
#include "multiplayer/RoomInfo.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(CupsDisplay)
DESCRIBED(RoomCupsDisplay)

namespace {

std::string Cups(int64_t count) { return Text::Format("{0}(Cup)", count); }
std::string Change(int64_t count) { return Text::Format(count > 0 ? "+{0}" : "{0}", count); }

// Nobody wins more than there are, nor loses more than he has.
L10NString Stake(const RoomInfo& room) {
    const int64_t won = std::min<int64_t>(room.wt, room.mt - room.trophiesWon());
    const int64_t lost = std::min<int64_t>(-room.lt, room.trophiesWon());
    if (lost <= 0) return won > 0 ? Loc::Format("A win brings {0}", won) : L10N("All are yours");
    return won > 0 ? Loc::Format("A win brings {0}, a defeat takes {1}", won, lost)
                   : Loc::Format("All are yours, a defeat takes {0}", lost);
}

// Every new number pulses for a moment.
Routine AnimateLabelWithScale(Ref<Label> label, int64_t from, int64_t to, std::string (*format)(int64_t),
                              float duration) {
    constexpr float pulse = 0.1f, largest = 1.1f;
    const auto show = [&](int64_t number) { UITools::ChangeText(label, format(number)); };
    int64_t shown = from;
    float changed = -pulse;
    show(shown);
    for (float time = 0; label && (time <= duration || time < changed + pulse); co_await NextFrame{}) {
        time += RealTime::deltaTime();
        const double part = std::min(time / duration, 1.0f);
        const int64_t number = from + std::llround(static_cast<double>(to - from) * part);
        if (number != shown) {
            show(shown = number);
            changed = time;
        }
        UITools::SetScale(label, Lerp(largest, 1, Clamp01((time - changed) / pulse)));
    }
    show(to);
}

} // namespace

void CupsDisplay::Init(int64_t count) {
    StopRoutines();
    UITools::ResetAlphaScale(mainLabel);
    UITools::ResetAlphaScale(addLabel);
    UITools::SetActive(addLabel, false);
    UITools::ChangeText(mainLabel, Cups(count));
}

void CupsDisplay::ShowAddLabel(int64_t count) {
    UITools::SetActive(addLabel, count != 0);
    UITools::ChangeText(addLabel, Change(count));
    UITools::ChangeStyle(Ref<Widget>(addLabel), count < 0 ? "Text.Warning" : "Text.Gain");
}

void CupsDisplay::AnimateFromTo(int64_t trophies, int64_t startTrophies, int64_t endTrophies, float delay) {
    StopRoutines();
    Start(DoAnimate(trophies, startTrophies, endTrophies, delay));
}

Routine CupsDisplay::DoAnimate(int64_t trophies, int64_t startTrophies, int64_t endTrophies, float delay) {
    co_await UIAnimTools::DoWaitRealTime(delay);
    co_await AnimateLabelWithScale(addLabel, trophies, 0, Change, 1);
    co_await AnimateLabelWithScale(mainLabel, startTrophies, endTrophies, Cups, 1);
    UITools::SetActive(addLabel, false);
}

void RoomCupsDisplay::Init(const RoomInfo& room) {
    Owner().SetActive(room.hasTrophies());
    if (!room.hasTrophies()) return;
    UITools::SetFill(progressbar,
                     Clamp01(static_cast<float>(room.trophiesWon()) / static_cast<float>(room.mt)));
    UITools::ChangeText(mainLabel, Text::Format("{0}/{1}", room.trophiesWon(), room.mt));
    Loc::ChangeText(stakeLabel, Stake(room));
}
