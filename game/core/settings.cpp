/*
 * Reads settings from lines of the form "name = value". The first call of settings() loads the
 * file; read() splits each line and offers it to eachSetting(), where the matching field's type
 * decides how parse() converts the value. Settings that the file doesn't give keep their defaults.
 */
#include "game/core/settings.h"

#include <boost/algorithm/string/trim.hpp>
#include <charconv>
#include <sstream>

#include "engine/files.h"
#include "engine/log.h"

namespace {

// Ties the names in the file to the fields; a name not listed here is logged as unreadable.
template <class Visitor>
void eachSetting(Settings& settings, Visitor&& visit) {
    visit("requestTimeout", settings.requestTimeout);
    visit("testShards", settings.testShards);
    visit("monsterPage", settings.monsterPage);
    visit("siteRu", settings.siteRu);
    visit("siteEn", settings.siteEn);
    visit("siteDe", settings.siteDe);
}

template <class T>
bool parse(const std::string& text, T& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        value = text;
        return true;
    } else if constexpr (std::is_same_v<T, bool>) {
        value = text == "true";
        return value || text == "false";
    } else {
        const char* const end = text.data() + text.size();
        const auto [rest, error] = std::from_chars(text.data(), end, value);
        // The number must take up the whole text: "30s" and an empty value are refused.
        return error == std::errc() && rest == end;
    }
}

}  // namespace

void Settings::read(const std::string& text) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        boost::trim(line);
        if (line.empty() || line[0] == '#') continue;
        // Only the first "=" splits, so "a=b=c" gives the value "b=c".
        const size_t equals = line.find('=');
        const std::string name = boost::trim_copy(line.substr(0, equals));
        const std::string value =
            equals == std::string::npos ? "" : boost::trim_copy(line.substr(equals + 1));

        bool known = false;
        eachSetting(*this, [&]<class T>(const char* candidate, T& setting) {
            // parse() may write before it refuses, as with a bool, so the setting changes only
            // after success.
            T parsed{};
            if (name != candidate || !parse(value, parsed)) return;
            setting = parsed;
            known = true;
        });
        if (!known)
            engine::androidLog(engine::LogError, "Vesko", "Settings: can't read \"%s\"", line.c_str());
    }
}

Settings& settings() {
    static Settings instance = [] {
        Settings result;
        std::vector<unsigned char> file;
        if (engine::Files::read("static/settings.txt", file)) result.read({file.begin(), file.end()});
        return result;
    }();
    return instance;
}
