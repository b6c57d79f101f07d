#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "foundation/analytics/Subject.h"
#include "foundation/core/ScreenCall.h"
#include "foundation/localisation/L10NString.h"
#include "social/LeaderboardsAdapter.h"

#include <functional>

struct GameDoneParams;

// The screens to which a match's display leads, without knowing them.
struct WaysFromMatch {
    static inline const ScreenCall<> ToSettings; // those that matter during a match
    static inline const ScreenCall<const LeaderboardsAdapter::Ranking&> ToProfile;

    // For who lacks the price of what the title names. `onClosed` comes once; the subject is for the
    // statistics.
    using Closed = std::function<void()>;
    using Purpose = std::function<Subject()>;
    static inline const ScreenCall<const L10NString&, const SingleCurrencyPrice&, Closed, Purpose> ToShop;

    // After the result of a match in a room: on to the next there, or to all rooms when they have something
    // new. Now and then an exercise is offered.
    static inline const ScreenCall<const GameDoneParams&> OnFromRoom;
};
