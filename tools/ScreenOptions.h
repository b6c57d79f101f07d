#pragma once

#include "engine/platform/Window.h"
#include "foundation/localisation/KoruLocalisationDB.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>
#include <cstdio>
#include <string>

// The screen that a tool draws for: --size 1280x720 --safe L,R,T,B --language Russian
struct ScreenOptions {
    int width = 1280, height = 720;
    Screen::Margins safe;
    std::string language; // as far as it is translated

    // False when it is another option, or makes no sense.
    bool Read(const std::string& option, const char* value) {
        if (option == "--size")
            return std::sscanf(value, "%dx%d", &width, &height) == 2 && width > 0 && height > 0;
        if (option == "--language") return !(language = value).empty();
        return option == "--safe" &&
               std::sscanf(value, "%f,%f,%f,%f", &safe.left, &safe.right, &safe.top, &safe.bottom) == 4;
    }
    std::unique_ptr<Window> Open(const std::string& tool) const {
        auto window = Window::Open(Window::Kind::Offscreen, tool, width, height);
        if (window) window->screen.SetSafeArea(safe);
        return window;
    }

    // For the running game. False when there is no such language.
    bool Speak() const {
        if (language.empty()) return true;
        const auto known = KoruLocalisationDB::instance()->GetLanguageList();
        if (std::ranges::count(known, language) == 0) {
            std::fputs("the languages are", stderr);
            for (const std::string& one : known)
                std::fprintf(stderr, " %s", one.c_str());
            std::fputs("\n", stderr);
            return false;
        }
        KoruPlayerSettings::instance()->SetCurrentLanguage(language);
        KoruLocalise::ShowTranslations(true);
        return true;
    }
};
