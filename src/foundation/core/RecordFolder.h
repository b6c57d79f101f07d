#pragma once

#include "engine/core/Application.h"

// Keeps the player's files of the running game: in its storage folder, on their way to the disk after every
// frame, and all of them there before a pause and at the end.
class RecordFolder : public FramePart {
public:
    static void Open(); // once, before the first record is read
    // Files of another device have taken the place of ours: whoever holds a record of them reads it anew.
    static Event<>& onFilesReplaced();

    RecordFolder();
    ~RecordFolder() override;

    void OnDraw() override;
    void OnSuspend() override;

private:
    Application& application;
    const Files::Path former; // of a game that goes on afterwards
};
