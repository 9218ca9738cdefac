/*
 * Picks the language for texts and pictures by looking the device's language up in a fixed list.
 */
#include "game/core/locale.h"

#include <algorithm>

#include "game/core/services.h"

namespace Vesko {

std::string Locale::getLanguage() { return core::services().language(); }

const std::vector<std::string>& Locale::getAvailableLocalizedResourceLanguages() {
    static const std::vector<std::string> languages{"en", "de", "ru"};
    return languages;
}

const std::string& Locale::getLocalizedResourceLanguage() {
    const auto& languages = getAvailableLocalizedResourceLanguages();
    const auto found = std::find(languages.begin(), languages.end(), getLanguage());
    // The front of the list is the fallback, so "en" has to stay first: "fr" ends up there.
    return found == languages.end() ? languages.front() : *found;
}

}  // namespace Vesko
