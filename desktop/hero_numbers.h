#pragma once

#include <map>
#include <string>

namespace desktop {

/// What the game and the server must agree on: money, level, things and whatever else can be counted.
std::map<std::string, long> numbersOfHero();

/// What the game believed and the server says otherwise, a line each.
std::string compareNumbers(const std::map<std::string, long>& known, const std::map<std::string, long>& told);

}  // namespace desktop
