/*
 * Decides which experiments a player is in and finds property values for them. Init must come
 * first: it takes the definition and the player's record, or makes a record with a bucket drawn
 * once. A read then collects the active experiments, picks the variation by bucket and looks for
 * the name, with the default properties as the last resort. The record is shared with PlayerFacts
 * and is stored again when something is drawn, so even a read can save.
 */
#include "foundation/switches/Optimize.h"

#include "base/Random.h"
#include "engine/core/PerGame.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/core/PlayerFacts.h"

#include <algorithm>
#include <ranges>

namespace KoruOptimize {

DESCRIBED(ExperimentDefinitionAssetStore)

namespace {

int DrawBucket() { return Chance::Stamps().Range(0, 100); } // differs between installs

PerGame<LoadedAsset<ExperimentDefinitionAssetStore>> store;

} // namespace

const NamedProperty* Variation::GetProperty(std::string_view wanted) const {
    const auto backwards = std::views::reverse(properties);
    // Searching a reversed view makes the last of equal names win, and the pointer still leads to
    // the element in the variation itself.
    const auto found = std::ranges::find(backwards, wanted, &NamedProperty::name);
    return found != backwards.end() ? &*found : nullptr;
}

const Variation* Experiment::GetActiveVariation(int bucket) const {
    if (!bucketRange.IsAcceptable(bucket) || variations.empty()) return nullptr;
    // Range 0 to 100 with 3 variations gives shares of 33: bucket 40 has index 1, and bucket 99
    // would have index 3, so it is held at 2. With more variations than buckets the share is 0 and
    // the first takes all.
    const int count = static_cast<int>(variations.size()), share = bucketRange.count() / count;
    const int index = share > 0 ? (bucket - bucketRange.min) / share : 0;
    return &variations[static_cast<size_t>(std::min(index, count - 1))];
}

ExperimentDefinitionAssetStore* ExperimentDefinitionAssetStore::instance() {
    return store->Get({ConfigBase::instance()->experimentsResourceName, classInfo.name});
}

void Optimize::Init(const ExperimentsDefinition& newDefinition) {
    // Pointers to experiments or properties handed out earlier must not be used after this.
    definition = newDefinition;
    const PlayerFacts& player = PlayerFacts::Current();
    dataModel = PlayerFacts::Current().Experiments();
    // A stored bucket is kept, so the player stays in the same group over restarts.
    if (dataModel && dataModel->isUserBucketSet) return;

    dataModel = std::make_shared<Data>();
    if (player.Version() == ConfigBase::instance()->initialPlayerVersion)
        for (const Experiment& experiment : definition.experiments)
            if (experiment.acceptsNewUsers) MakeExperimentData(experiment).isNewUserOnExperiment = true;
    dataModel->userBucket = DrawBucket();
    // Needed because 0 is a valid bucket and cannot stand for one not yet drawn.
    dataModel->isUserBucketSet = true;
    Store();
}

void Optimize::Store() { PlayerFacts::Current().KeepExperiments(dataModel); }

Optimize::Data::ExperimentData* Optimize::GetExperimentData(const Experiment& experiment) const {
    for (const auto& data : dataModel->experiments)
        if (data->guid.value_or("") == experiment.guid) return data.get();
    return nullptr;
}

Optimize::Data::ExperimentData& Optimize::MakeExperimentData(const Experiment& experiment) {
    if (Data::ExperimentData* data = GetExperimentData(experiment)) return *data;
    Data::ExperimentData& made = dataModel->experiments.AddNew();
    made.guid = experiment.guid;
    return made;
}

bool Optimize::IsNewUserOnExperiment(const Experiment& experiment) const {
    const Data::ExperimentData* data = GetExperimentData(experiment);
    return data && data->isNewUserOnExperiment;
}

int Optimize::GetUserBucket(const Experiment& experiment) {
    if (!experiment.useLocalBucket) return userBucket();
    const Data::ExperimentData* known = GetExperimentData(experiment);
    // Taking the newer record before drawing keeps a bucket that it may already hold. The old
    // pointer may be stale after that, so the entry is looked up again.
    if (!known || !known->isBucketSet) // the record may have been replaced meanwhile, by one from the cloud
        if (const auto stored = PlayerFacts::Current().Experiments()) dataModel = stored;
    Data::ExperimentData& data = MakeExperimentData(experiment);
    if (data.isBucketSet) return data.userBucket;
    data.userBucket = DrawBucket();
    data.isBucketSet = true;
    Store();
    return data.userBucket;
}

bool Optimize::IsActive(const Experiment& experiment) {
    if (experiment.isArchived || (experiment.onlyNewUsers && !IsNewUserOnExperiment(experiment)))
        return false;
    // The bucket comes last because asking for it can draw and save one; archived experiments do
    // not get that far.
    return experiment.bucketRange.IsAcceptable(GetUserBucket(experiment));
}

const std::vector<const Experiment*>& Optimize::GetActiveExperiments() {
    // The list is a member that is refilled on each call, so a reference from an earlier call
    // shows the new contents.
    activeExperiments.clear();
    for (const Experiment& experiment : definition.experiments)
        if (IsActive(experiment)) activeExperiments.push_back(&experiment);
    return activeExperiments;
}

const NamedProperty* Optimize::GetNamedProperty(std::string_view name) {
    // Later experiments win. One whose variation lacks the name is passed over, and the search
    // goes on with the one before it.
    for (const Experiment* experiment : std::views::reverse(GetActiveExperiments())) {
        const Variation* variation = experiment->GetActiveVariation(GetUserBucket(*experiment));
        if (const NamedProperty* property = variation ? variation->GetProperty(name) : nullptr)
            return property;
    }
    return definition.defaultProperties.GetProperty(name);
}

int Optimize::GetInt(std::string_view name, int otherwise) {
    const NamedProperty* property = GetNamedProperty(name);
    // The data type is not looked at: a property with only floatVal set to 2.5 gives 0 here.
    return property ? property->intVal : otherwise;
}

bool Optimize::GetBool(std::string_view name, bool otherwise) {
    const NamedProperty* property = GetNamedProperty(name);
    return property ? property->boolVal : otherwise;
}

float Optimize::GetFloat(std::string_view name, float otherwise) {
    const NamedProperty* property = GetNamedProperty(name);
    return property ? property->floatVal : otherwise;
}

std::string Optimize::GetString(std::string_view name, std::string otherwise) {
    const NamedProperty* property = GetNamedProperty(name);
    return property ? property->strVal : otherwise;
}

} // namespace KoruOptimize
