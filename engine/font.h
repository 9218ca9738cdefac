#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/texture.h"

namespace engine {

/// The letters of one size as pictures in a texture: a text file with the lines "common", "page", "char" and
/// "kerning", and the page beside it.
class Font {
public:
    struct Glyph {
        Rect area;  // in the page, from its top left
        float xOffset = 0, yOffset = 0, advance = 0;
    };
    struct Line {
        size_t first = 0, end = 0;
        float width = 0;
    };

    /// Null when it can't be loaded. Stays in memory: the next label wants it again.
    static std::shared_ptr<const Font> load(const std::string& path);
    static bool isLoaded(const std::string& path);
    /// Its two parts: all that takes long, for a worker, and what only the frame thread can do.
    static std::shared_ptr<Font> read(const std::string& path);
    static std::shared_ptr<const Font> add(const std::string& path, const std::shared_ptr<Font>& font);

    Texture* texture() const { return page.get(); }
    float lineHeight() const { return height; }
    /// Null for unknown characters, which take no room.
    const Glyph* glyph(wchar_t letter) const;
    /// How much closer the second letter stands.
    float kerning(wchar_t first, wchar_t second) const;
    /// Breaks at "\n" and, with a width above 0, between words. Blanks where a line was broken don't count.
    std::vector<Line> breakLines(const std::wstring& text, float width, bool breakWords) const;

private:
    void readLine(const std::string& line, const std::string& folder);

    std::string pagePath;
    intrusive_ptr<Data> pageFile;  // until it is a texture
    intrusive_ptr<Texture> page;
    float height = 0;
    std::unordered_map<wchar_t, Glyph> glyphs;
    std::unordered_map<uint64_t, float> pairs;
};

}  // namespace engine
