#pragma once

#include <sstream>
#include <string>

/// Bytes as hexadecimal numbers and, behind a quote, as text: bytes("06 07 'xyz").
inline std::string bytes(const std::string& text) {
    std::string result;
    std::istringstream in(text);
    for (std::string word; in >> word;) {
        if (word[0] == '\'')
            result += word.substr(1);
        else
            result += static_cast<char>(std::stoi(word, nullptr, 16));
    }
    return result;
}
