#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <string>

// What developers ask the server directly.
class ServerQuestions : public Component {
public:
    FIELDS(ServerQuestions, Component)

    void ListOperations(OperationList& list) override;
    void WriteLetter();     // to the player himself; it is in his mail then
    void TellCompetition(); // until when the present one runs, and how many of the first players are in it

private:
    void TellPlaces(const std::string& competition, const std::string& timeLeft);
};
