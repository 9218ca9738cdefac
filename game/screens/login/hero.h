#pragma once

#include <string>

#include "engine/types.h"

// What a new hero can be. The numbers are the server's.
namespace Modules::Login {

/// His faction.
enum class Kind : long { None, Korim, Brenn };
enum class Gender : long { None, Man, Woman };

// Texts are translated. Like the pictures, they are empty for None.
std::string kindText(Kind kind);
std::string kindShortText(Kind kind);
std::string kindIcon(Kind kind);
engine::Rgb kindColor(Kind kind);
// Skins of a large button in the faction's colour.
std::string kindButtonBigTileset(Kind kind);
std::string kindButtonBigLightTileset(Kind kind);
/// An adjective, for a field "gender".
std::string genderText(Gender gender);
/// A noun.
std::string genderText2(Gender gender);

}  // namespace Modules::Login
