#pragma once

#include "base/Random.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/switches/TestCondition.h"
#include "records/models/server/ExperimentsData.h"

#include <optional>

// Numbers that differ between players by local tests. A player is drawn into one variant of a test, once, and
// the file "abt.bytes" remembers it.
class ABTest : public AssetSingleton<ABTest> {
public:
    enum class Variable { StageEnergyCostMult, StageEnergyCostMax };
    friend ENUM_NAMES(Variable, StageEnergyCostMult, StageEnergyCostMax);
    enum class NameType { Test1, Test2, Test3, Test4 };
    friend ENUM_NAMES(NameType, Test1, Test2, Test3, Test4);
    enum class VariantName { A, B, C, D };
    friend ENUM_NAMES(VariantName, A, B, C, D);

    struct TestVariantVariable {
        Variable name = Variable::StageEnergyCostMult;
        float floatValue = 0;
        std::optional<TestCondition> testCondition;
        FIELDS(TestVariantVariable, NoBase, name, floatValue, testCondition)

        bool IsApplicable(const ConditionSettings& settings) const {
            return !testCondition || testCondition->IsApplicable(settings);
        }
    };

    struct TestVariant {
        VariantName variantName = VariantName::A;
        int randomInfluence = 0; // its weight in the draw
        std::vector<TestVariantVariable> variables;
        FIELDS(TestVariant, NoBase, variantName, randomInfluence, variables)

        // Without settings the first of that name, whatever its condition.
        const TestVariantVariable* GetVariable(Variable variable, const ConditionSettings* settings) const;
    };

    struct Date {
        int day = 0, month = 0, year = 0;
        FIELDS(Date, NoBase, day, month, year)
    };

    struct Test {
        std::string id;
        NameType nameType = NameType::Test1;
        int participantIndexMin = 0, participantIndexMax = 100; // both take part
        Date starts, ends;                                      // of the player's first day, both at midnight
        std::vector<TestVariant> variants;                      // the first one changes nothing
        FIELDS(Test, NoBase, id, nameType, participantIndexMin, participantIndexMax, starts, ends, variants)

        bool isActive() const;
        int GetRandomVariant(Random& stream = Chance::Stamps()) const;
    };

    std::vector<Test> tests;
    FIELDS(ABTest, DataAsset, tests)

    // Without an applicable variable the other value.
    float FloatValue(Variable variable, float otherwise);
    float FloatValue(Variable variable, float var1, float var2, float otherwise);
    int IntValue(Variable variable, int otherwise); // rounded, halves to even
    int IntValue(Variable variable, float var1, float var2, int otherwise);

    const Test* activeTest() const; // of several the last
    void UpdateData() override { ReloadModel(); }
    void ReloadModel();

private:
    static constexpr const char* Filename = "abt.bytes";
    using TestData = ProtoModels::ABTestData::TestData;

    const TestVariantVariable* GetVariable(Variable variable, const ConditionSettings* settings);
    const TestVariant* ActiveVariant(const Test& test);
    int ChosenVariant(const Test& test); // draws and stores it the first time
    void Save() const;

    std::shared_ptr<ProtoModels::ABTestData> model = std::make_shared<ProtoModels::ABTestData>();
};
