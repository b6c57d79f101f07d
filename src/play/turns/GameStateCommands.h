#pragma once

#include "base/Guid.h"

#include <string>
#include <vector>

// What both sides of a synchronised match carry out, each command once.
struct GameStateCommand {
    enum class CommandType { StartTurn, HitBall, EndGame };

    CommandType commandType = CommandType::StartTurn;
    std::string id;
    bool isExecuted = false;
};

struct GameStateCommands {
    std::vector<GameStateCommand> commands;

    GameStateCommand& NewCommand(GameStateCommand::CommandType type) {
        return commands.emplace_back(GameStateCommand{type, NewGuid()});
    }
    void Clear() { commands.clear(); }
};
