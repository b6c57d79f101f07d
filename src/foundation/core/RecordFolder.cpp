/*
 * Points KoruFileIO at the running game's storage folder, ends its frame after every draw, and has
 * it finish its work on suspend and on destruction.
 */
#include "foundation/core/RecordFolder.h"

#include "base/Log.h"
#include "records/KoruFileIO.h"

void RecordFolder::Open() {
    static PerGame<RecordFolder> open;
    static_cast<void>(*open);
}

Event<>& RecordFolder::onFilesReplaced() {
    static PerGame<Event<>> event;
    return *event;
}

RecordFolder::RecordFolder()
    : application(Application::Current()), former(KoruFileIO::instance().GetInternalPath()) {
    KoruFileIO::instance().SetInternalPath(application.folders.storage);
    application.AddPart(*this);
}

// The files are finished first, while the path still leads to this game's folder; only then does
// the former path return.
RecordFolder::~RecordFolder() {
    OnSuspend();
    application.RemovePart(*this);
    KoruFileIO::instance().SetInternalPath(former);
}

void RecordFolder::OnDraw() { KoruFileIO::instance().EndFrame(); }

void RecordFolder::OnSuspend() {
    if (!KoruFileIO::instance().Finish()) Log::Error("The disk refuses the player's files");
}
