#pragma once

#include "engine/TestGame.h"

#include <map>

class SceneObject;

// Somebody who wants to see all of the game: each evening he touches every button once, and takes the
// shortest way that he knows to one that he has not touched.
class Explorer {
public:
    void Explore(TestGame& evening);

    std::set<std::string> reached; // screens, by name
    std::set<std::string> errors;
    std::set<std::string> wrongWaysBack; // of more than one step
    std::set<std::string> Idle() const;  // buttons that did nothing, though they were touched again and again
    int touches = 0;

private:
    struct Place {
        std::string name; // the screens from the first to the one on top, and the buttons that are no rows
        std::map<std::string, Vector2> buttons;
    };
    using Picture = std::map<std::string, std::string>; // what is shown, by its place in the tree
    struct Button {
        bool works = false;
        int touches = 0;
        int touchesToday = 0, nextTry = 0;
    };

    Place Look() const;
    Picture See() const;
    bool IsNew(const std::string& name) const;
    bool HasNew(const Place& place) const;
    std::string Next(const Place& here) const;
    void Try(const Place& here, const std::string& touch);
    void Wait();

    TestGame* game = nullptr;
    std::map<std::string, Button> known;
    int working = 0, sinceNew = 0;

    // Of this evening:
    std::map<std::string, std::map<std::string, Place>> ways; // from each place by each touch
    std::map<std::string, int> used; // ... and how often since something new was found
};
