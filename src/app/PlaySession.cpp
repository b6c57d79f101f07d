#include "app/PlaySession.h"

#include "profile/KoruPlayerSettings.h"

void PlaySession::OnCreated() { KoruPlayerSettings::instance()->StartSession(); }

void PlaySession::OnApplicationPause(bool paused) {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    paused ? player.EndSession() : player.StartSession();
}

void PlaySession::OnApplicationQuit() { KoruPlayerSettings::instance()->EndSession(); }
