#include "engine/font.h"

#include <cstdlib>
#include <map>
#include <sstream>

#include "engine/files.h"
#include "engine/log.h"

namespace engine {

namespace {

/// The fields of a line like: page id=0 file="large bold.png"
class Fields {
public:
    explicit Fields(const std::string& line) {
        for (size_t equals = line.find('='); equals != std::string::npos;
             equals = line.find('=', equals + 1)) {
            const size_t name = line.find_last_of(" \t", equals) + 1;
            size_t first = equals + 1, end;
            if (line[first] == '"') {
                end = line.find('"', ++first);
            } else {
                end = line.find_first_of(" \t\r", first);
            }
            values[line.substr(name, equals - name)] = line.substr(first, end - first);
        }
    }
    std::string text(const char* name) const {
        const auto it = values.find(name);
        return it == values.end() ? std::string() : it->second;
    }
    float number(const char* name) const { return std::strtof(text(name).c_str(), nullptr); }
    wchar_t letter(const char* name) const { return std::atoi(text(name).c_str()); }

private:
    std::map<std::string, std::string> values;
};

std::map<std::string, std::shared_ptr<const Font>>& fonts() {
    static auto& all = *new std::map<std::string, std::shared_ptr<const Font>>;
    return all;
}

uint64_t pairKey(wchar_t first, wchar_t second) { return uint64_t(uint32_t(first)) << 32 | uint32_t(second); }

}  // namespace

std::shared_ptr<const Font> Font::load(const std::string& path) {
    const auto known = fonts().find(path);
    return known != fonts().end() ? known->second : add(path, read(path));
}

bool Font::isLoaded(const std::string& path) { return fonts().contains(path); }

std::shared_ptr<Font> Font::read(const std::string& path) {
    std::vector<unsigned char> bytes;
    if (!Files::read(path, bytes)) return nullptr;
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    std::istringstream lines(std::string(bytes.begin(), bytes.end()));
    const auto font = std::make_shared<Font>();
    for (std::string line; std::getline(lines, line);) font->readLine(line, folder);
    if (font->pageFile && font->height > 0) return font;
    log("font without %s: %s", font->pageFile ? "a line height" : "its page", path.c_str());
    return nullptr;
}

std::shared_ptr<const Font> Font::add(const std::string& path, const std::shared_ptr<Font>& font) {
    if (!font) return nullptr;
    const auto [entry, isNew] = fonts().try_emplace(path, font);
    if (isNew) font->page = TextureStore::shared().addFile(font->pagePath, font->pageFile.get());
    font->pageFile = nullptr;
    return entry->second;
}

void Font::readLine(const std::string& line, const std::string& folder) {
    const std::string kind = line.substr(0, line.find(' '));
    const Fields fields(line);
    if (kind == "common") {
        height = fields.number("lineHeight");
    } else if (kind == "page") {
        pagePath = folder + fields.text("file");
        pageFile = TextureStore::readFile(pagePath);
    } else if (kind == "char") {
        glyphs[fields.letter("id")] = {
            {fields.number("x"), fields.number("y"), fields.number("width"), fields.number("height")},
            fields.number("xoffset"),
            fields.number("yoffset"),
            fields.number("xadvance")};
    } else if (kind == "kerning") {
        pairs[pairKey(fields.letter("first"), fields.letter("second"))] = fields.number("amount");
    }
}

const Font::Glyph* Font::glyph(wchar_t letter) const {
    const auto it = glyphs.find(letter);
    return it == glyphs.end() ? nullptr : &it->second;
}

float Font::kerning(wchar_t first, wchar_t second) const {
    if (pairs.empty()) return 0;
    const auto it = pairs.find(pairKey(first, second));
    return it == pairs.end() ? 0 : it->second;
}

std::vector<Font::Line> Font::breakLines(const std::wstring& text, float width, bool breakWords) const {
    std::vector<Line> lines;
    if (text.empty()) return lines;

    Line line, upToBlank;  // as far as it goes, and as it would be if it broke at its last blanks
    size_t word = 0;       // where the word after those begins
    const auto startAt = [&](size_t first) {
        line = upToBlank = {first, first, 0};
        word = first;
    };
    for (size_t i = 0; i < text.size(); ++i) {
        const wchar_t letter = text[i];
        if (letter == L'\n') {
            lines.push_back(line);
            startAt(i + 1);
            continue;
        }
        const Glyph* shape = glyph(letter);
        float advance = shape ? shape->advance : 0;
        if (i > line.first) advance += kerning(text[i - 1], letter);

        if (letter == L' ') {
            if (word != i) upToBlank = line;
            word = i + 1;
        } else if (width > 0 && line.width + advance > width && i > line.first) {
            const bool betweenWords = upToBlank.end > line.first;
            if (betweenWords || breakWords) {
                lines.push_back(betweenWords ? upToBlank : line);
                startAt(betweenWords ? word : i);
                i = line.first - 1;
                continue;
            }
        }
        line.end = i + 1;
        line.width += advance;
    }
    lines.push_back(line);
    return lines;
}

}  // namespace engine
