#include "game/core/utils.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <sstream>
#include <unordered_map>

#include "engine/containers.h"
#include "engine/types.h"
#include "engine/xml.h"
#include "game/core/format.h"
#include "game/core/services.h"

std::vector<std::string>& Utils::split(const std::string& text, char delimiter,
                                       std::vector<std::string>& out) {
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, delimiter);) out.push_back(piece);
    return out;
}

std::vector<std::string> Utils::split(const std::string& text, char delimiter) {
    std::vector<std::string> pieces;
    return split(text, delimiter, pieces);
}

std::vector<std::string>& Utils::split2(const std::string& text, char delimiter,
                                        std::vector<std::string>& out) {
    for (const auto& piece : split(text, delimiter)) out.push_back(piece + " ");
    return out;
}

std::vector<std::string> Utils::split2(const std::string& text, char delimiter) {
    std::vector<std::string> pieces;
    return split2(text, delimiter, pieces);
}

std::string Utils::join(const std::vector<std::string>& texts, const std::string& separator) {
    std::string result;
    for (const auto& text : texts) {
        if (!result.empty()) result += separator;
        result += text;
    }
    return result;
}

std::string Utils::cutLine(std::string& text, char delimiter) {
    const size_t end = text.find(delimiter);
    std::string line = text.substr(0, end);
    text.erase(0, end == std::string::npos ? end : end + 1);
    return line;
}

std::string Utils::parseString(const std::string& text, const std::string& marker, const std::string& stops) {
    const size_t found = text.find(marker);
    if (found == std::string::npos) return {};
    const size_t begin = found + marker.size();
    return text.substr(begin, text.find_first_of(stops, begin) - begin);
}

std::string Utils::replaceString(std::string text, const std::string& old, const std::string& replacement) {
    if (old.empty()) return text;
    for (size_t at = 0; (at = text.find(old, at)) != std::string::npos; at += replacement.size()) {
        text.replace(at, old.size(), replacement);
    }
    return text;
}

std::string Utils::strlwr(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return text;
}

std::string Utils::strupr(std::string text) {
    for (char& c : text) {
        if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    }
    return text;
}

std::string Utils::to_upper_copy(const std::string& text) {
    return engine::toUtf8(to_upper_copy(engine::toWide(text)));
}

std::wstring Utils::to_upper_copy(std::wstring text) {
    static const auto letters = [] {
        constexpr std::wstring_view lower =
            L"abcdefghijklmnopqrstuvwxyzäöüабвгдеёжзийклмнопрстуфхцчшщъыьэюя"
            L"ñçàâæéèêëîïôœùûÿáčďěňóřšťúůýžąćęłńśźż";
        constexpr std::wstring_view upper =
            L"ABCDEFGHIJKLMNOPQRSTUVWXYZÄÖÜАБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ"
            L"ÑÇÀÂÆÉÈÊËÎÏÔŒÙÛŸÁČĎĚŇÓŘŠŤÚŮÝŽĄĆĘŁŃŚŹŻ";
        static_assert(lower.size() == upper.size());
        std::unordered_map<wchar_t, wchar_t> result;
        for (size_t i = 0; i < lower.size(); ++i) result.emplace(lower[i], upper[i]);
        return result;
    }();
    for (wchar_t& c : text) {
        if (const auto found = letters.find(c); found != letters.end()) c = found->second;
    }
    return text;
}

std::string Utils::itoa(int value) { return std::to_string(value); }

std::string Utils::ftoa(double value, int places) {
    return Vesko::format(Vesko::format("%s.%if", "%", places), value);
}

std::string Utils::intToHexStr(int value) { return Vesko::format("0x%|06X|", value); }

// A unit that is 0 after the first shown one still counts and leaves its separator.
std::string Utils::secondsToStr(int seconds, bool compact, int limit) {
    const auto& translate = core::services().translate;
    if (seconds < 1) return "0" + (compact ? translate("с") : " " + translate("сек"));

    struct Unit {
        int seconds;
        const char* word;
        const char* letter;
    };
    static constexpr Unit units[] = {
        {86400, "д.", "д"}, {3600, "ч.", "ч"}, {60, "мин.", "м"}, {1, "сек.", "с"}};
    const std::string separator = compact ? "" : " ";
    std::string result;
    for (const Unit& unit : units) {
        const int count = seconds / unit.seconds;
        seconds %= unit.seconds;
        if (count > 0) result += itoa(count) + separator + translate(compact ? unit.letter : unit.word);
        if (result.empty()) continue;
        if (--limit == 0) break;
        result += separator;
    }
    return result;
}

uint32_t Utils::jenkinsHash(const void* bytes, size_t length) {
    uint32_t hash = 0;
    for (size_t i = 0; i < length; ++i) {
        hash += static_cast<const uint8_t*>(bytes)[i];
        hash += hash << 10;
        hash ^= hash >> 6;
    }
    hash += hash << 3;
    hash ^= hash >> 11;
    hash += hash << 15;
    return hash;
}

uint32_t Utils::hash(const std::string& text) { return jenkinsHash(text.data(), text.size()); }

int Utils::getRandom(int a, int b) {
    if (b <= a) return a;
    return static_cast<int>(a + lrand48() % (static_cast<long>(b) - a + 1));
}

float Utils::mathRandom() {
    const float below1 = std::nextafter(1.0f, 0.0f);  // the highest numbers round up to 1
    return std::min(static_cast<float>(lrand48()) * 0x1p-31f, below1);
}

double Utils::msTime() {
    const engine::TimeValue now = engine::timeOfDay();
    return now.seconds * 1000.0 + now.microseconds / 1000.0;
}

float Utils::interpolate(float a, float b, float t, float total) { return (b * t + (total - t) * a) / total; }

std::vector<long> Utils::isBitVal(long mask) {
    std::vector<long> bits;
    for (; mask > 0; mask &= mask - 1) bits.push_back(mask & -mask);
    return bits;
}

int Utils::colorFromString(const std::string& name) {
    static const std::unordered_map<std::string, int> colors{
        {"white", 0xFFFFFF},  {"red", 0x0000FF},     {"green", 0x00FF00}, {"blue", 0xFF0000},
        {"yellow", 0x00FFFF}, {"magenta", 0xFF00FF}, {"cyan", 0xFFFF00},  {"grey", 0x808080}};
    const auto found = colors.find(strlwr(name));
    return found == colors.end() ? 0 : found->second;
}

engine::Array* Utils::concatArray(engine::Array* first, engine::Array* second) {
    if (!first || !second) return first ? first : second;
    auto* result = engine::create<engine::Array>(*first);
    result->addAll(*second);
    return result;
}

int Utils::readInt(const engine::XmlNode& node, const char* name, int missing) {
    const auto text = node.attribute(name);
    return text ? std::atoi(text->c_str()) : missing;
}

float Utils::readFloat(const engine::XmlNode& node, const char* name, float missing) {
    const auto text = node.attribute(name);
    return text ? static_cast<float>(std::strtod(text->c_str(), nullptr)) : missing;
}

std::string Utils::readString(const engine::XmlNode& node, const char* name, const std::string& missing) {
    return node.attribute(name).value_or(missing);
}
