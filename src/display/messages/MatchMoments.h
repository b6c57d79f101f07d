#pragma once

#include "display/messages/MomentWords.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

class PoolMatchUI;

// Shows what the rules tell, one message at a time, in the ribbon over the table; then how the cue ball lies.
class MatchMoments : public Component, public MatchDisplay::Moments {
public:
    FIELDS(MatchMoments, Component)

    void Tell(const PoolMatch& match, const MatchDisplay::Moment& moment, Completion<> onRead) override;
    void Clear() override;

private:
    void Show(PoolMatchUI& ui, const MatchDisplay::Moment& moment, const MomentWords& words);
    Routine DoNote(Ref<PoolMatchUI> ui, std::string note, float after, bool stays);

    Ref<PoolMatchUI> shownOn;
    bool isAwaited = false; // play stands still until the message has been read
};
