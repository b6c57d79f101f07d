#pragma once

#include <string>

// What a person's hands can do next. How to strike and how to move the ball, a newcomer reads until he has
// done it once.
namespace FirstSteps {

std::string Hint(bool canMoveBall, bool isAnywhere); // empty for whoever needs none

void OnBallMoved();
void OnStrike();

} // namespace FirstSteps
