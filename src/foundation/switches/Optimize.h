#pragma once

#include "engine/data/DataAsset.h"
#include "foundation/switches/Experiment.h"
#include "records/models/server/ExperimentsData.h"

#include <memory>

namespace KoruOptimize {

// Puts the player into groups, once and for good, and answers properties that may differ between groups.
class Optimize {
public:
    void Init(const ExperimentsDefinition& definition);

    int userBucket() const { return dataModel->userBucket; } // 0 to 99
    int GetUserBucket(const Experiment& experiment);         // its own one where it draws one
    bool IsNewUserOnExperiment(const Experiment& experiment) const;
    bool IsActive(const Experiment& experiment);

    const std::vector<const Experiment*>& GetActiveExperiments(); // good until the next call

    // From the last active experiment that knows the name, else from the default properties; may be none.
    const NamedProperty* GetNamedProperty(std::string_view name);
    int GetInt(std::string_view name, int otherwise);
    bool GetBool(std::string_view name, bool otherwise);
    float GetFloat(std::string_view name, float otherwise);
    std::string GetString(std::string_view name, std::string otherwise);

private:
    using Data = ProtoModels::ExperimentsData;
    Data::ExperimentData* GetExperimentData(const Experiment& experiment) const; // may be none
    Data::ExperimentData& MakeExperimentData(const Experiment& experiment);
    void Store();

    ExperimentsDefinition definition;
    std::shared_ptr<Data> dataModel;
    std::vector<const Experiment*> activeExperiments;
};

// The definition that ships with the game, under the name that the configuration gives or its own.
class ExperimentDefinitionAssetStore : public DataAsset {
public:
    static ExperimentDefinitionAssetStore* instance();

    ExperimentsDefinition experimentsDefinition;
    FIELDS(ExperimentDefinitionAssetStore, DataAsset, experimentsDefinition)
};

} // namespace KoruOptimize
