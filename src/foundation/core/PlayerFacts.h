#pragma once

#include "base/Clock.h"
#include "records/models/server/ExperimentsData.h"

#include <functional>
#include <memory>
#include <string>

// What the services must know of the player. The holder of the player's record provides it; until then they
// meet a new player who speaks English.
class PlayerFacts {
public:
    virtual ~PlayerFacts() = default;
    static PlayerFacts& Current();

    // Asked at every use. Returns the former source, for tests that put theirs back.
    using Source = std::function<PlayerFacts&()>;
    static Source Provide(Source source);

    virtual std::string Name() const { return {}; }
    virtual std::string Language() const { return "English"; }
    virtual int Version() const { return 0; }        // of the record's form
    virtual Ticks CreationTime() const { return 0; } // of the record

    // The part of the record that belongs to the experiments; none before the first run has drawn its groups.
    using Data = std::shared_ptr<ProtoModels::ExperimentsData>;
    virtual Data Experiments() const { return experiments; }
    virtual void KeepExperiments(Data data) { experiments = std::move(data); }

private:
    Data experiments;
};
