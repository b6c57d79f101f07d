#pragma once

#include "base/EnumNames.h"
#include "engine/data/Fields.h"

#include <vector>

// Up to two numbers that the asker supplies to conditions, such as the index of a stage.
struct ConditionSettings {
    enum class Var { Var1, Var2 };
    friend ENUM_NAMES(Var, Var1, Var2);

    float var1 = 0, var2 = 0;
    float Value(Var which) const { return which == Var::Var1 ? var1 : var2; }
};

struct SimpleTestCondition {
    enum class CombineType { And, Or };
    friend ENUM_NAMES(CombineType, And, Or);
    enum class TestType { Equal, Greater, Less, GEqual, LEqual };
    friend ENUM_NAMES(TestType, Equal, Greater, Less, GEqual, LEqual);

    CombineType combine = CombineType::And; // with the conditions before it
    ConditionSettings::Var settingsVar = ConditionSettings::Var::Var1;
    TestType testType = TestType::Equal;
    float value = 0;
    FIELDS(SimpleTestCondition, NoBase, combine, settingsVar, testType, value)

    bool Test(const ConditionSettings& settings) const {
        return Test(settings.Value(settingsVar), value, testType);
    }
    bool TestAndCombine(bool previous, const ConditionSettings& settings) const {
        return Combine(previous, Test(settings), combine);
    }

    static bool Test(float a, float value, TestType type);
    static bool Combine(bool a, bool b, CombineType type) {
        return type == CombineType::And ? a && b : a || b;
    }
};

// From left to right; without conditions it holds.
struct TestCondition {
    std::vector<SimpleTestCondition> conditions;
    FIELDS(TestCondition, NoBase, conditions)

    bool IsApplicable(const ConditionSettings& settings) const;
};
