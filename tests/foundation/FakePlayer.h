/*
 * Stands in for the player's facts with plain fields that a test can set at will. It takes over as
 * source when constructed and puts the former source back when destroyed, so nested instances must
 * end in reverse order.
 */
#pragma once

#include "foundation/core/PlayerFacts.h"

// The player whom all services meet while it lives.
class FakePlayer : public PlayerFacts {
public:
    FakePlayer() : former(Provide([this]() -> PlayerFacts& { return *this; })) {}
    ~FakePlayer() override { Provide(former); }

    std::string name = "žofie malá", language = "English";
    int version = 0, saves = 0;
    Ticks created = 0;
    std::shared_ptr<ProtoModels::ExperimentsData> experiments;

    std::string Name() const override { return name; }
    std::string Language() const override { return language; }
    int Version() const override { return version; }
    Ticks CreationTime() const override { return created; }
    Data Experiments() const override { return experiments; }
    void KeepExperiments(Data data) override {
        experiments = std::move(data);
        saves++;
    }

private:
    // Declared last, so the other fields are ready before Provide makes this object reachable.
    Source former;
};
