#pragma once

#include <string>

#include "engine/types.h"

// What a new hero can be. The numbers are the server's.
namespace Modules::Login {

/// His faction.
enum class Kind : long { None, Korim, Brenn };
enum class Gender : long { None, Man, Woman };

// Texts are translated, and empty for None.
std::string kindShortText(Kind kind);
engine::Rgb kindColor(Kind kind);
/// An adjective, for a field "gender".
std::string genderText(Gender gender);
/// A noun.
std::string genderText2(Gender gender);

}  // namespace Modules::Login
