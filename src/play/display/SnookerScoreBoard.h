#pragma once

#include "play/display/ScoreBoard.h"

#include <string>

struct PlayerBreak;

namespace MatchDisplay {

class SnookerScoreBoard : public virtual ScoreBoard {
public:
    virtual void Init(const std::string& name1, const std::string& name2, int flag1, int flag2,
                      const Profile& profile1, const Profile& profile2, bool hideRank2) {}
    virtual void SetPlayerBreak(int player, const PlayerBreak&) {}
    virtual void HidePlayerBreak() {}
};

} // namespace MatchDisplay
