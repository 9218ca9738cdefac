#pragma once

#include <string>

/// What differs between installations. A line "name = value" in the package's "static/settings.txt" replaces
/// a default. A new field also needs its line in settings.cpp.
struct Settings {
    /// A request without any traffic for so many seconds has failed.
    double requestTimeout = 30;
    /// Offers the servers of "static/testshards" instead of "static/shards".
    bool testShards = false;
    /// Where the game's site tells about a monster, by its id. The table "urls" may know better.
    std::string monsterPage = "library/monsters/%s";
    /// The game's site for those who haven't logged in yet, in each language.
    std::string siteRu = "http://ru.vesko.example";
    std::string siteEn = "http://en.vesko.example";
    std::string siteDe = "http://de.vesko.example";

    /// Lines that can't be read are logged and change nothing.
    void read(const std::string& text);
};

/// Read from the package on first use.
Settings& settings();
