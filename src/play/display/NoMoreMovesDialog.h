#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Completion.h"

namespace MatchDisplay {

// Sells more moves. Whoever is not asked gives up.
class NoMoreMovesDialog {
public:
    struct Settings {
        int movesToBuy = 0;
        SingleCurrencyPrice price;
        Completion<bool> onCompleteDelegate; // true: plays on, and has paid
    };

    virtual ~NoMoreMovesDialog() = default;
    virtual void Show(Settings settings) { settings.onCompleteDelegate(false); }
    virtual void Hide() {} // without an answer
};

} // namespace MatchDisplay
