#pragma once

#include "display/messages/TrainerPanel.h"
#include "economy/EnergyManager.h"
#include "engine/input/Input.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Touchables.h"
#include "engine/widgets/WidgetCollider.h"
#include "profile/KoruPlayerSettings.h"

#include <array>

#include <gtest/gtest.h>

// The interface as the player has it, and an eye on his purse: a button that takes something at a tap has to
// say so by its `stake`, or it hears taps that nobody has meant for it.
class PaidTaps : public Interface {
public:
    PaidTaps(Application& application, const Input& input) : Interface(application, input), input(input) {}

private:
    void OnInput() override {
        std::string touched;
        bool isSaid = false;
        for (const Finger& finger : input.Fingers())
            if (const Pointer::Touch* touch = Pointer::Find(finger.id); touch && touch->pressed) {
                touched += PathOf(*touch->pressed) + " ";
                // What a stage takes, "Play" has said before its trainer came.
                isSaid |= touch->pressed->Get<WidgetCollider>()->stake != WidgetCollider::Stake::None ||
                          touch->pressed->GetAbove<TrainerPanel>();
            }
        if (touched.empty() || isSaid) return Pointer::Update(input);
        const auto before = Purse();
        Pointer::Update(input);
        const auto after = Purse();
        for (size_t i = 0; i < before.size(); i++)
            EXPECT_GE(after[i], before[i]) << touched << "takes something, and has no `stake`";
    }

    static std::array<int64_t, 5> Purse() {
        const WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
        const EnergyManager& energy = *EnergyManager::instance();
        return {wallet.CurrencyCount(CurrencyType::coins), wallet.CurrencyCount(CurrencyType::korudollars),
                wallet.CurrencyCount(CurrencyType::diamonds), std::lround(energy.GetCurrentEnergyValue()),
                energy.Drinks()};
    }

    const Input& input;
};
