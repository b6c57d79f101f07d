#pragma once

#include "ui/navigation/UILayer.h"

class Label;
struct RoomInfo;

// The room for practice, where nobody asks for a cue or for coins.
class MultiplayerTrainingSelectLayer : public UILayer {
public:
    Ref<Label> roomNameLabel;
    FIELDS(MultiplayerTrainingSelectLayer, UILayer, roomNameLabel)

    static void Show(RoomInfo& room);

    void ListOperations(OperationList& list) override;
    void OnRandomMatch();

private:
    void OnEnabled() override;
    RoomInfo* roomInfo = nullptr;
};
