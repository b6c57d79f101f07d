#pragma once

#include <string>

// The shortest text that reads back as the same number, the same in every language: "0.1", "-2", "1e-07".
std::string NumberText(float value);
std::string NumberText(double value);
