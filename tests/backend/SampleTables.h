#pragma once

#include "records/models/career/Challenge.h"

#include <string>

// Balls on a pool table, to be cleared in any order. The same number always lies the same way.
ProtoModels::Snooker::Challenge BallsToClear(const std::string& name, int balls, int arena);
