#include "players/PotJudges.h"

PotJudges& PotJudges::Provided() { // usable while other files still set up their statics
    static PotJudges provided;
    return provided;
}
