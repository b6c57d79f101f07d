#pragma once

#include "engine/core/Application.h"
#include "foundation/core/Singleton.h"
#include "profile/cloud/KoruSnapshotCloudSync.h"

// A screen that lets the player choose between two saves. Without one a plain question is asked.
class ConflictDialog {
public:
    virtual ~ConflictDialog() = default;
    using Conflict = std::shared_ptr<KoruSnapshotCloudSync::CloudSyncConflict>;
    using Choice = std::function<void(bool useServerVersion)>;
    virtual void Show(Conflict conflict, Choice onComplete) = 0;
};

// When the player's saves meet their copy in the cloud: at the start, when he looks away, when he comes back
// and before the game ends, but not while a match is played. With another kind of cloud save it does nothing.
class SnapshotSyncManager : public SingletonInit<SnapshotSyncManager>, FramePart {
public:
    // Held by a match, a search for one and a purchase: meanwhile no other save takes the place of this one.
    std::shared_ptr<void> Pause() const { return pauses; }
    bool canSync() const { return pauses.use_count() == 1; }
    bool syncOnQuit = true; // also when he looks away
    Event<> onSyncComplete; // other saves may stand in the files now

    void Init() override;
    void DoInitialSync(bool reloadActiveLayerOnExit); // once after every Init
    bool syncInProgress() const { return isSyncInProgress; }

    void OnFacebookLogin();
    void OnFacebookLoginError(const std::string& error);

private:
    using Conflict = ConflictDialog::Conflict;

    void OnInitialisationConflict(ServerRequest& request);
    void OnConflict(Conflict conflict);
    Routine AskPlayer(Conflict conflict);
    void Choose(const Conflict& conflict, bool useServerVersion);
    void KoruOnApplicationQuit(std::function<void()> onFinished);
    void OnPaused(bool paused) override;

    const std::shared_ptr<void> pauses = std::make_shared<bool>();
    bool hasInitialisedSync = false, isSyncInProgress = false;
    Subscription conflicts;
    RoutineHandle asking, leaving;
    const std::shared_ptr<bool> life = std::make_shared<bool>(); // answers may come later than our end
};
