#pragma once

#include <string>
#include <vector>

namespace Vesko {

class Locale {
public:
    /// As the device reports it.
    static std::string getLanguage();
    static const std::vector<std::string>& getAvailableLocalizedResourceLanguages();
    /// The device's language when there are texts and pictures in it, otherwise English.
    static const std::string& getLocalizedResourceLanguage();
};

}  // namespace Vesko
