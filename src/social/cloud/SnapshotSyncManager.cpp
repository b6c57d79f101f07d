/*
 * Decides when the player's saves are exchanged with the cloud and what happens with the answer. A
 * start or a return to the game runs Init and then DoInitialSync, whose answer either leaves a
 * message on the start-up panel or is handed to the cloud sync. Conflicts come in by an event and
 * wait in a routine until the player may be asked; his choice ends in Choose. Leaving sends the
 * saves once more, with a time limit when the game quits. Callbacks that need this object hold a
 * weak pointer to its life member and check it first.
 */
#include "social/cloud/SnapshotSyncManager.h"

#include "base/Log.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruApplication.h"
#include "foundation/localisation/L10NString.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/cloud/FindCloudFile.h"
#include "social/cloud/StartupPanelController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// The kind is chosen when the player's record is read.
KoruSnapshotCloudSync* Cloud() {
    // Must come before the cast, which looks at the kind of cloud save in use at this moment.
    // Another kind gives null, so callers check the result.
    KoruPlayerSettings::instance();
    return dynamic_cast<KoruSnapshotCloudSync*>(&KoruFileIOCloudSync::instance());
}

// On a line that swallows questions nobody waits longer for the game to end; what is left goes out at the
// next start. Saving takes two of them, and who is gone before the answer is asked later which save to keep.
constexpr float mostSecondsOfFarewell = 10;
// The call is made even if an answer has come meanwhile, so it has to bear being made twice.
Routine CallLater(std::function<void()> call) {
    co_await RealSeconds{mostSecondsOfFarewell};
    call();
}

bool MaySync() { return Cloud() && KoruPlayerSettings::instance()->canCloudSync(); }

void ReloadActiveLayer() {
    if (auto* screens = NavigationManager::instance()) screens->ReloadActiveLayer();
}

// A newer version of the game may have written what this one cannot read.
bool IsPlayerReadable(const ProtoModels::CloudSyncData& data) {
    // A record without a player file counts as readable: there is nothing in it that this version
    // could misread.
    const auto* file = FindCloudFile(data, KoruPlayerSettings::PlayerFilename);
    return !file || ProtoIO::LoadFromBase64String<ProtoModels::PlayerModel>(file->data.value_or(""));
}

} // namespace

void SnapshotSyncManager::Init() {
    // Clearing both flags is what lets DoInitialSync run again after a return to the game.
    hasInitialisedSync = isSyncInProgress = false;
    syncOnQuit = true;
    // Init runs again on a return, so the part is taken out first and isn't registered twice.
    Application::Current().RemovePart(*this);
    Application::Current().AddPart(*this);
    if (auto* cloud = Cloud())
        conflicts =
            cloud->onConflict.Subscribe([this](Conflict conflict) { OnConflict(std::move(conflict)); });

    // The action is stored inside the behaviour itself. A shared pointer captured there would keep
    // the behaviour alive for good, hence the weak one.
    const auto quit = std::make_shared<KoruApplication::OnQuitBehaviour>();
    quit->action = [this, lives = std::weak_ptr(life), weak = std::weak_ptr(quit)] {
        const auto finish = [weak] {
            if (const auto behaviour = weak.lock()) behaviour->isFinished = true;
        };
        // When the manager is gone there is nothing left to send, and the quit must not wait for
        // it.
        if (lives.expired())
            finish();
        else
            KoruOnApplicationQuit(finish);
    };
    KoruApplication::instance()->AddOnQuitBehaviour(quit);
}

void SnapshotSyncManager::DoInitialSync(bool reloadActiveLayerOnExit) {
    if (isSyncInProgress) return;
    Log::Info("DoInitialSync");
    if (!hasInitialisedSync && Cloud()) {
        // Set before the permission is looked at: a player who may not sync now is not tried again
        // until the next Init.
        hasInitialisedSync = true;
        if (MaySync()) {
            isSyncInProgress = true;
            if (auto* panel = StartupPanelController::instance()) {
                // Init comes before Push because it clears the finished mark of an earlier use,
                // with which the panel would take itself off the screen in its next frame.
                panel->Init();
                NavigationManager::instance()->Push(panel, true);
            }
            Cloud()->SynchronizeNow([this, lives = std::weak_ptr(life)](ServerRequest& request) {
                if (!lives.expired()) OnInitialisationConflict(request);
            });
            // The reload is left to OnInitialisationConflict, whatever the argument says; the
            // argument counts only when no sync was started.
            return;
        }
    }
    if (reloadActiveLayerOnExit) ReloadActiveLayer();
}

void SnapshotSyncManager::OnInitialisationConflict(ServerRequest& request) {
    Log::Info("on init sync finished");
    // Cleared before the checks, so that a failed sync doesn't block a later one.
    isSyncInProgress = false;
    auto* panel = StartupPanelController::instance();
    const auto answer = request.GetResponse<ProtoModels::CloudSyncData>();
    if (request.status != ServerRequest::RequestStatus::Success || !answer) {
        // The panel stays open with its message, and neither the saves nor onSyncComplete are
        // touched.
        if (panel) panel->DisplayCantReachServer();
        return;
    }
    // Checked before the answer is handed on, so a record that can't be read doesn't reach the
    // local saves.
    if (!IsPlayerReadable(*answer)) {
        Log::Error("Can't deserialize model");
        if (panel) panel->DisplayVersionOutOfDate();
        return;
    }
    // The panel goes first, so that the reload below meets the layer under it, unless something
    // else lies on top.
    if (panel) panel->FinishStartup();
    if (auto* cloud = Cloud()) cloud->HandleSyncRequestResult(request);
    ReloadActiveLayer();
    onSyncComplete();
}

// ---- Two saves that both went on ----

void SnapshotSyncManager::OnConflict(Conflict conflict) {
    asking.Stop(); // an earlier one that still waits to be asked about
    Routines::Current().Start(asking, AskPlayer(std::move(conflict)), nullptr);
}

Routine SnapshotSyncManager::AskPlayer(Conflict conflict) {
    // Both must hold at the same moment: nobody has a copy of the pause pointer, and the scene
    // allows a sync.
    const Until mayAsk{[this] { return canSync() && ConfigBase::instance()->IsSyncEnabledInCurrentScene(); }};
    co_await mayAsk;
    auto* screens = NavigationManager::instance();
    if (!screens) co_return;
    // Remembered to tell later whether a question was really opened; without one the top layer is
    // still this one.
    const SceneObject* before = screens->TopLayer();
    const auto choose = [this, conflict](bool useServerVersion) { Choose(conflict, useServerVersion); };
    if (auto* dialog = screens->GetObject<ConflictDialog>())
        dialog->Show(conflict, choose);
    else if (auto* question = BrisaDialog::instance())
        question->ShowYesNo(
            Loc::Str("choose remote or local version").ToTitle(),
            Loc::Str("There is previous progress stored in the cloud. Do you want to continue from "
                     "your local progress or progress stored in the cloud?"),
            Loc::Str("remote").ToTitle(), Loc::Str("local").ToTitle(), choose);

    // A later request may take the question back.
    const SceneObject* dialog = screens->TopLayer();
    const Until isAnswered{[=] { return conflict->isResolved() || screens->TopLayer() != dialog; }};
    co_await isAnswered;
    // Reached when the conflict was settled elsewhere or the question was closed. It is popped
    // only if it is still on top, so that no other screen is closed in its place.
    if (dialog != before && screens->TopLayer() == dialog) screens->Pop();
}

void SnapshotSyncManager::Choose(const Conflict& conflict, bool useServerVersion) {
    // AskPlayer is still waiting for an answer; it is stopped because the question is closed here.
    asking.Stop();
    if (auto* screens = NavigationManager::instance()) screens->Pop();
    if (!Cloud()) return;
    if (useServerVersion) {
        conflict->ResolveConflictUsingServerVersion();
        // The screen still shows the replaced save. The local choice changes nothing that is on
        // display.
        ReloadActiveLayer();
    } else {
        conflict->ResolveConflictUsingLocalVersion();
    }
    onSyncComplete();
}

// ---- Leaving and coming back ----

void SnapshotSyncManager::KoruOnApplicationQuit(std::function<void()> onFinished) {
    Log::Info("ForceSync - quit");
    // Finishing at once matters here, since the quit waits for this call.
    if (!syncOnQuit || !MaySync()) return onFinished();
    // Captures just the callback, not this object, so the answer may arrive after the manager has
    // gone.
    Cloud()->SynchronizeNow([onFinished](ServerRequest& request) {
        Log::Info("ForceSync sync finished");
        if (auto* cloud = Cloud()) cloud->NoteAccepted(request);
        onFinished();
    });
    // Whichever comes first, answer or timer, ends the wait. The second call merely sets the same
    // flag again, or finds the behaviour gone.
    Routines::Current().Start(leaving, CallLater(onFinished), nullptr);
}

void SnapshotSyncManager::OnPaused(bool paused) {
    if (!canSync() || !ConfigBase::instance()->IsSyncEnabledInCurrentScene()) return;
    if (paused) {
        if (!syncOnQuit || !MaySync()) return;
        Cloud()->SynchronizeNow();
        // A cloud that is missing by then counts as done, so the wait can end.
        Application::Current().FinishAway([] { return !Cloud() || !Cloud()->isSynchronizationInProgress(); });
    } else if (!isSyncInProgress) {
        Init();
        DoInitialSync(false);
    }
}

// ---- The social login, whose progress the start-up panel shows ----

void SnapshotSyncManager::OnFacebookLogin() {
    Log::Info("SnapSyncManager - OnFacebookLogin");
    auto* panel = StartupPanelController::instance();
    if (!panel) return;
    // The panel to show is chosen before the push, which also clears an earlier finished mark.
    panel->LogIn();
    NavigationManager::instance()->Push(panel, true);
}

void SnapshotSyncManager::OnFacebookLoginError(const std::string&) {
    Log::Info("SnapSyncManager - OnFacebookLoginError");
    auto* panel = StartupPanelController::instance();
    if (!panel) return;
    // Closed before the message opens. The other way round the panel would lie under the dialog
    // and could not go until that was closed.
    panel->FinishStartup();
    if (auto* dialog = BrisaDialog::instance())
        dialog->ShowOk(Loc::Str("facebook login failed").ToTitle(),
                       Loc::Str("Please check your internet connection and try again!"),
                       Loc::Str("ok").ToTitle(), {});
}
