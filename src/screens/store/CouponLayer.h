#pragma once

#include "engine/core/Routine.h"
#include "ui/navigation/UILayer.h"

#include <string>

class Label;
class TextField;

// A typed code brings money, if the service that knows the codes says so. Without its address nobody comes
// here.
class CouponLayer : public UILayer {
public:
    std::string couponUrl; // the code is added to it
    Ref<TextField> input;
    Ref<Label> statusLabel;
    FIELDS(CouponLayer, UILayer, couponUrl, input, statusLabel)

    static bool IsThereAService();
    static void Open();

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnDone(); }
    void RedeemCoupon();
    void OnDone(); // not while a code is being checked

private:
    void OnEnabled() override;
    Routine DoRedeem(std::string code);

    bool inRequest = false;
};
