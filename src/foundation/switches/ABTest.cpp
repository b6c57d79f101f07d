/*
 * Answers reads of a variable with the number that the player's variant holds, or with the
 * caller's own value. A read finds the test that the player's creation time fits, then the stored
 * variant, or draws and saves one, and then looks for the variable in it. Only one test counts: if
 * its variant lacks the variable, other tests are not asked. The stored model is keyed by test id,
 * so a changed id means a new draw.
 */
#include "foundation/switches/ABTest.h"

#include "base/MathEx.h"
#include "engine/text/Dates.h"
#include "foundation/core/PlayerFacts.h"
#include "records/ProtoIO.h"

#include <algorithm>

DESCRIBED(ABTest)

namespace {

// None for a day that is not in the calendar: its test then applies to nobody.
std::optional<Ticks> Midnight(const ABTest::Date& date) {
    return CalendarTime{date.year, date.month, date.day}.ToTicks();
}

} // namespace

// The pointer goes into this variant's own list and holds only while that list is unchanged.
const ABTest::TestVariantVariable* ABTest::TestVariant::GetVariable(Variable variable,
                                                                    const ConditionSettings* settings) const {
    const auto found = std::ranges::find_if(variables, [&](const TestVariantVariable& candidate) {
        return candidate.name == variable && (!settings || candidate.IsApplicable(*settings));
    });
    return found != variables.end() ? &*found : nullptr;
}

bool ABTest::Test::isActive() const {
    const Ticks created = PlayerFacts::Current().CreationTime();
    // The last two digits of the creation ticks: a time ending in 37 gives 37. It stays the same
    // for a player, and limits of 0 and 49 let in 50 of the 100 values.
    const int participant = static_cast<int>(created % 100);
    const auto first = Midnight(starts), last = Midnight(ends);
    // Both days must exist before they are compared. The end is the midnight that begins the last
    // day, so a player created at 08:00 on it is outside.
    return participantIndexMin <= participant && participant <= participantIndexMax && first && last &&
           *first <= created && created <= *last;
}

int ABTest::Test::GetRandomVariant(Random& stream) const {
    int total = 0;
    for (const TestVariant& variant : variants)
        total += variant.randomInfluence;
    // With weights 50 and 50 a target of 70 passes the first variant, becomes 20 and stops at the
    // second, index 1.
    int target = MathEx::RoundToInt(stream.Range(0.0f, 1.0f) * static_cast<float>(total));
    for (size_t i = 0; i < variants.size(); i++) {
        if (variants[i].randomInfluence >= target) return static_cast<int>(i);
        target -= variants[i].randomInfluence;
    }
    // Without variants the index is 0, which ActiveVariant treats as no change.
    return std::max(static_cast<int>(variants.size()) - 1, 0);
}

const ABTest::Test* ABTest::activeTest() const {
    const Test* active = nullptr;
    for (const Test& test : tests)
        if (test.isActive()) active = &test;
    return active;
}

void ABTest::ReloadModel() {
    model = ProtoIO::LoadFromFile<ProtoModels::ABTestData>(Filename);
    if (model) return;
    // An empty model takes the place of one that did not load, because ChosenVariant uses it
    // without a check.
    model = std::make_shared<ProtoModels::ABTestData>();
    Save();
}

void ABTest::Save() const { ProtoIO::SaveToFile(Filename, model.get()); }

int ABTest::ChosenVariant(const Test& test) {
    const TestData* chosen = nullptr;
    for (const auto& data : model->tests)
        if (data->id.value_or("") == test.id) chosen = data.get();
    if (chosen) return chosen->variantIndex;
    TestData& made = model->tests.AddNew();
    made.id = test.id;
    // The position is stored, not the variant's name, so reordering the variants of a running test
    // moves players who were already drawn.
    made.variantIndex = test.GetRandomVariant();
    Save();
    return made.variantIndex;
}

const ABTest::TestVariant* ABTest::ActiveVariant(const Test& test) {
    const int index = ChosenVariant(test);
    // Index 0 is the variant that changes nothing. The upper limit matters when a test now has
    // fewer variants than at the draw.
    return index > 0 && index < static_cast<int>(test.variants.size())
               ? &test.variants[static_cast<size_t>(index)]
               : nullptr;
}

const ABTest::TestVariantVariable* ABTest::GetVariable(Variable variable, const ConditionSettings* settings) {
    const Test* test = activeTest();
    const TestVariant* variant = test ? ActiveVariant(*test) : nullptr;
    return variant ? variant->GetVariable(variable, settings) : nullptr;
}

float ABTest::FloatValue(Variable variable, float otherwise) {
    // Null settings mean that conditions are not looked at.
    const TestVariantVariable* found = GetVariable(variable, nullptr);
    return found ? found->floatValue : otherwise;
}

float ABTest::FloatValue(Variable variable, float var1, float var2, float otherwise) {
    const ConditionSettings settings{var1, var2};
    const TestVariantVariable* found = GetVariable(variable, &settings);
    return found ? found->floatValue : otherwise;
}

int ABTest::IntValue(Variable variable, int otherwise) {
    const TestVariantVariable* found = GetVariable(variable, nullptr);
    // Only the variable's number is rounded: 2.5 gives 2 and 3.5 gives 4.
    return found ? MathEx::RoundToInt(found->floatValue) : otherwise;
}

int ABTest::IntValue(Variable variable, float var1, float var2, int otherwise) {
    const ConditionSettings settings{var1, var2};
    const TestVariantVariable* found = GetVariable(variable, &settings);
    return found ? MathEx::RoundToInt(found->floatValue) : otherwise;
}
