#include "game/area/map/area_string.h"

#include <algorithm>
#include <boost/algorithm/string/trim.hpp>
#include <climits>
#include <cmath>
#include <cstdlib>

#include "game/core/utils.h"

std::vector<std::string> AreaString::split(std::string text) {
    std::vector<std::string> things;
    while (!text.empty()) things.push_back(Utils::cutLine(text, '}'));
    return things;
}

std::string AreaString::get(const std::string& name) const {
    return boost::trim_copy(Utils::parseString(text, name, ",{}\n"));
}

long AreaString::number(const std::string& name) const {
    return std::clamp<long>(std::strtol(get(name).c_str(), nullptr, 10), INT_MIN, INT_MAX);
}

float AreaString::decimal(const std::string& name) const {
    const float value = std::strtof(get(name).c_str(), nullptr);
    return std::isfinite(value) ? value : 0;
}
