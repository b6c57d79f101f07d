#pragma once

#include "cues/CueModelCustomization.h"
#include "play/display/PlayerSeats.h"

class GameCamera;
class Label;
class UISprite;

// One player's place beside the table, where his cue rests while he waits.
class PlayerSeatUI : public Component {
public:
    Ref<UISprite> avatar, flagSprite;
    Ref<Label> nameLabel;
    Ref<CueModelCustomization> cue;
    FIELDS(PlayerSeatUI, Component, avatar, flagSprite, nameLabel, cue)

    void Init(const std::string& name, int flag) const;
};

class PlayerSeats : public Component, public MatchDisplay::PlayerSeats {
public:
    Ref<PlayerSeatUI> seat1, seat2;
    FIELDS(PlayerSeats, Component, seat1, seat2)

    void SetActive(bool active) override;
    void SetActivePlayer(int activePlayer) override;
    void Init(int player, const std::string& name, int flag, const MatchDisplay::Avatar& avatar) override;
    void SetCue(int player, const PoolCueDefinition* cue) override;

protected:
    void OnLateFrame(float seconds) override;

private:
    static void SetSeatActive(const Ref<PlayerSeatUI>& seat, bool active); // its cue
    const Ref<PlayerSeatUI>& Seat(int player) const { return player == 0 ? seat1 : seat2; }

    Ref<GameCamera> view;
};
