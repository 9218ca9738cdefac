#pragma once

#include <string>
#include <utility>
#include <vector>

/// What the tables say of the things on an area: "{type:swf, x:120, y:340, src:17}{type:bot, src:5}". Each
/// pair of braces describes one thing. Names are given with their colon; what is missing reads as empty or 0.
class AreaString {
public:
    explicit AreaString(std::string text) : text(std::move(text)) {}
    static std::vector<std::string> split(std::string text);

    std::string get(const std::string& name) const;
    bool has(const std::string& name) const { return !get(name).empty(); }
    long number(const std::string& name) const;
    float decimal(const std::string& name) const;

private:
    std::string text;
};
