#include "game/screens/login/hero.h"

#include "game/core/services.h"
#include "game/gui/kit/look.h"

namespace Skin = Gui::Default::Tileset::Login;

namespace Modules::Login {

namespace {

std::string choose(Kind kind, const std::string& korim, const std::string& brenn) {
    return kind == Kind::Korim ? korim : kind == Kind::Brenn ? brenn : "";
}

}  // namespace

std::string kindText(Kind kind) {
    return choose(kind, TRANSLATE("Империя Корим"), TRANSLATE("Империя Бренн"));
}

std::string kindShortText(Kind kind) { return choose(kind, TRANSLATE("Корим"), TRANSLATE("Бренн")); }

std::string kindIcon(Kind kind) {
    return choose(kind, "static/data/gui/login/big_icon_korim.png",
                  "static/data/gui/login/big_icon_brenn.png");
}

std::string kindButtonBigTileset(Kind kind) {
    return choose(kind, Skin::buttonBigRed(), Skin::buttonBigBlue());
}

std::string kindButtonBigLightTileset(Kind kind) {
    return choose(kind, Skin::buttonBigLightRed(), Skin::buttonBigLightBlue());
}

engine::Rgb kindColor(Kind kind) {
    switch (kind) {
        case Kind::Korim: return {164, 0, 1};
        case Kind::Brenn: return {56, 93, 131};
        default: return {0, 255, 255};
    }
}

std::string genderText(Gender gender) {
    switch (gender) {
        case Gender::Man: return TRANSLATE("мужской");
        case Gender::Woman: return TRANSLATE("женский");
        default: return {};
    }
}

std::string genderText2(Gender gender) {
    switch (gender) {
        case Gender::Man: return TRANSLATE("мужчина");
        case Gender::Woman: return TRANSLATE("женщина");
        default: return {};
    }
}

}  // namespace Modules::Login
