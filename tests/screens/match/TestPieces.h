#pragma once

#include "engine/TestInterface.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/Label.h"

#include <gtest/gtest.h>

// Pieces of the match's screen, each made of its template, and a story of what they call.
template<class Game = TestInterface> class TestPieces : public testing::Test {
protected:
    template<class T> T& Make(const char* piece) {
        return *Copy(*SceneTemplates::Find(piece), &game.root).template Get<T>();
    }
    static bool IsShown(const Component& piece, const char* path) {
        return piece.Owner().FindPath(path)->IsActive();
    }
    static std::string Text(const Component& piece, const char* path) {
        return piece.Owner().FindPath(path)->template Get<Label>()->Text();
    }
    std::function<void()> Note(const char* word) {
        return [this, word] { story += word; };
    }

    Game game;
    std::string story;
};
