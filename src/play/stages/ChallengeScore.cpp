#include "play/stages/ChallengeScore.h"

#include "foundation/core/KoruFormat.h"

std::string ChallengeScore::secondsPlayedString() const {
    return KoruFormat::FormatTimeSpan(TimeSpan::FromSeconds(secondsPlayed));
}
