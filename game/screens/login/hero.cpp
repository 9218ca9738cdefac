#include "game/screens/login/hero.h"

#include "game/core/services.h"

namespace Modules::Login {

std::string kindShortText(Kind kind) {
    switch (kind) {
        case Kind::Korim: return TRANSLATE("Корим");
        case Kind::Brenn: return TRANSLATE("Бренн");
        default: return {};
    }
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
