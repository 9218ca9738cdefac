#pragma once

#include <string_view>

/// Of a thin button. It is written by its name, which the compiler checks:
///
///     createColorButton(TRANSLATE("Купить"), "Green", [this] { buy(); });
class ButtonColor {
public:
    enum Value { Yellow, Green, Red, Blue, DarkGreen };

    constexpr ButtonColor(Value value) : value(value) {}
    consteval ButtonColor(const char* name) : value(named(name)) {}
    constexpr operator Value() const { return value; }

private:
    static consteval Value named(std::string_view name) {
        if (name == "Yellow") return Yellow;
        if (name == "Green") return Green;
        if (name == "Red") return Red;
        if (name == "Blue") return Blue;
        if (name == "DarkGreen") return DarkGreen;
        throw "no button has this color";
    }

    Value value;
};
