#include "foundation/switches/TestCondition.h"

bool SimpleTestCondition::Test(float a, float value, TestType type) {
    switch (type) {
    case TestType::Equal:
        return a == value;
    case TestType::Greater:
        return a > value;
    case TestType::Less:
        return a < value;
    case TestType::GEqual:
        return a >= value;
    case TestType::LEqual:
        return a <= value;
    }
    return true;
}

bool TestCondition::IsApplicable(const ConditionSettings& settings) const {
    bool holds = conditions.empty() || conditions.front().Test(settings);
    for (size_t i = 1; i < conditions.size(); i++)
        holds = conditions[i].TestAndCombine(holds, settings);
    return holds;
}
