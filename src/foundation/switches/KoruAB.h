#pragma once

#include "foundation/core/Singleton.h"
#include "foundation/switches/Optimize.h"

// Parameters that can differ between groups of players, by name. Read them at the moment of use. The first
// read may save the player's record.
class KoruAB : public SingletonInit<KoruAB> {
public:
    KoruOptimize::Optimize optimize;

    static int GetInt(std::string_view name, int otherwise) {
        return instance()->optimize.GetInt(name, otherwise);
    }
    static bool GetBool(std::string_view name, bool otherwise) {
        return instance()->optimize.GetBool(name, otherwise);
    }
    static float GetFloat(std::string_view name, float otherwise) {
        return instance()->optimize.GetFloat(name, otherwise);
    }
    static std::string GetString(std::string_view name, std::string otherwise) {
        return instance()->optimize.GetString(name, std::move(otherwise));
    }
    static const std::vector<const KoruOptimize::Experiment*>& GetActiveExperiments() {
        return instance()->optimize.GetActiveExperiments();
    }

    void Init() override {
        optimize.Init(KoruOptimize::ExperimentDefinitionAssetStore::instance()->experimentsDefinition);
    }
};
