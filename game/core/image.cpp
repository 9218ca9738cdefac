#include "game/core/image.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

#include "engine/gl.h"
#include "engine/quads.h"
#include "engine/screen.h"
#include "engine/texture.h"
#include "game/core/format.h"
#include "game/core/record.h"
#include "game/core/services.h"
#include "game/core/utils.h"

using engine::AtlasFrame;
using engine::Data;
using engine::Dictionary;
using engine::FrameStore;
using engine::Orientation;
using engine::Picture;
using engine::Point;
using engine::Rect;
using engine::Screen;
using engine::Size;
using engine::Texture;
using engine::TextureStore;

namespace {

GLuint unitSquare = 0;
std::unordered_map<std::string, engine::intrusive_ptr<Texture>> aliveTextures;
std::vector<Rect> clipRects;

enum class Load { New, Again };

enum class Kind { Unknown, Png, Jpeg, Pvr };

Kind kindOf(const std::string& key) {
    const auto has = [&key](const char* extension) { return key.find(extension) != std::string::npos; };
    if (has(".png") || has(".PNG")) return Kind::Png;
    if (has(".jpg") || has(".JPG")) return Kind::Jpeg;
    if (has(".pvr") || has(".PVR")) return Kind::Pvr;
    return Kind::Unknown;
}

Texture* loadTexture(const std::string& key, Data* data, Load load) {
    if (kindOf(key) == Kind::Unknown) {
        const char* const complaint = load == Load::New
                                          ? "Image::textureFromData - unknow data fromat for file \"%s\"\n"
                                          : "Image::restoreTexture - unknow data fromat for file \"%s\"\n";
        core::services().showLine(Vesko::format(complaint, key));
        return nullptr;
    }
    auto picture = data->takeContent<Picture>();
    if (!picture) picture = Image::readPicture(key, data);
    if (!picture) return nullptr;
    auto& store = TextureStore::shared();
    Texture* const texture =
        load == Load::New ? store.add(picture.get(), key) : store.restore(key, picture.get());
    if (texture) texture->comesFrom(data);
    return texture;
}

void applyClipRect() {
    Screen::shared().setScissorTest(!clipRects.empty());
    if (clipRects.empty()) return;
    const Rect& rect = clipRects.back();
    Image::scissorTest(static_cast<int>(rect.origin.x), static_cast<int>(rect.origin.y),
                       static_cast<int>(rect.size.width), static_cast<int>(rect.size.height));
}

/// For its life only the current colour counts.
class PlainColour {
public:
    PlainColour() {
        engine::flushQuads();
        glDisable(GL_TEXTURE_2D);
        glDisableClientState(GL_COLOR_ARRAY);
        glDisableClientState(GL_TEXTURE_COORD_ARRAY);
    }
    ~PlainColour() {
        glEnableClientState(GL_TEXTURE_COORD_ARRAY);
        glEnableClientState(GL_COLOR_ARRAY);
        glEnable(GL_TEXTURE_2D);
    }
};

void drawPoints(GLenum mode, const std::vector<Point>& points) {
    const PlainColour plain;
    glVertexPointer(2, GL_FLOAT, 0, points.data());
    glDrawArrays(mode, 0, static_cast<GLsizei>(points.size()));
}

}  // namespace

bool& Image::m_retina = core::retinaRecords;

void Image::init() {
    m_retina = Screen::shared().isRetina();
    const auto createBuffer = [] { unitSquare = createVBuffer(1, 1); };
    createBuffer();
    Screen::shared().onRestore(createBuffer);
}

void Image::free() {
    glDeleteBuffers(1, &unitSquare);
    unitSquare = 0;
    aliveTextures.clear();
    TextureStore::shared().removeAll();
}

Texture* Image::createTexture(const std::string& key, Data* data, bool retina, bool keepAlive) {
    if (Texture* const existing = getTexture(key)) return existing;
    if (!data) return nullptr;
    Texture* const texture = loadTexture(key, data, Load::New);
    if (!texture) return nullptr;
    if (keepAlive) aliveTextures.try_emplace(key, texture);
    texture->setSmooth(false);
    texture->setRetina(retina);
    texture->setDebugName(key);
    return texture;
}

engine::intrusive_ptr<Picture> Image::readPicture(const std::string& key, Data* data) {
    const auto picture = engine::adopt(new Picture);
    const auto decode = [&](Picture::Format format) {
        return picture->initWithImageData(data->bytes(), static_cast<int>(data->size()), format);
    };
    bool isRead = false;
    switch (kindOf(key)) {
        case Kind::Unknown: break;
        case Kind::Png: isRead = decode(Picture::Format::Png); break;
        case Kind::Jpeg: isRead = decode(Picture::Format::Jpeg); break;
        case Kind::Pvr: isRead = picture->initWithPvr(data); break;
    }
    if (!isRead) return nullptr;
    picture->prepareForTexture();
    return picture;
}

Texture* Image::createTextureFromImage(Picture* image, const std::string& key) {
    if (Texture* const existing = getTexture(key)) return existing;
    Texture* const texture = image ? TextureStore::shared().add(image, key) : nullptr;
    if (texture) texture->setDebugName(key);
    return texture;
}

Texture* Image::restoreTexture(const std::string& key, Data* data) {
    if (!data || !getTexture(key)) return nullptr;
    Texture* const texture = loadTexture(key, data, Load::Again);
    if (texture) texture->setSmooth(false);
    return texture;
}

Texture* Image::getTexture(const std::string& key) { return TextureStore::shared().find(key).get(); }

Texture* Image::getTextureOrAtlasTexture(const std::string& key) {
    if (Texture* const texture = getTexture(key)) return texture;
    const AtlasFrame* const frame = getSpriteFrame(key);
    return frame ? frame->texture() : nullptr;
}

void Image::renameTexture(const std::string& oldKey, const std::string& newKey) {
    if (oldKey == newKey || !getTexture(oldKey)) return;
    TextureStore::shared().alias(oldKey, newKey);
    TextureStore::shared().remove(oldKey);
}

void Image::deleteTexture(const std::string& key) {
    aliveTextures.erase(key);
    TextureStore::shared().remove(key);
}

void Image::removeUnusedTextures() { TextureStore::shared().purgeUnused(); }
size_t Image::getMemory() { return TextureStore::shared().totalBytes(); }
size_t Image::getMaxMemory() { return TextureStore::shared().maxBytes(); }
int Image::getTotalTexture() { return TextureStore::shared().count(); }
float Image::getMaxGLMemory() { return m_retina ? 210 : 140; }

void Image::addSpriteFramesFromDictionary(Dictionary* dictionary, Texture* texture) {
    const engine::AtlasFrames frames = engine::readAtlas(dictionary, texture);
    for (const auto& [name, frame] : frames) frame->setRetina(Utils::isRetinaName(name));
    FrameStore::shared().add(frames);
}

void Image::retainSpriteFramesFromTexture(Texture* texture) {
    if (texture) FrameStore::shared().pinAll(texture);
}

void Image::releaseSpriteFramesFromTexture(Texture* texture) {
    if (!texture) return;
    FrameStore::shared().unpinAll(texture);
    removeUnusedSpriteFrames();
}

void Image::releaseSpriteFramesFromDictionary(Dictionary* dictionary) {
    if (!dictionary) return;
    FrameStore::shared().remove(dictionary);
    removeUnusedSpriteFrames();
}

void Image::removeUnusedSpriteFrames() { FrameStore::shared().purgeUnused(); }

AtlasFrame* Image::getSpriteFrame(const std::string& name) {
    const auto& store = FrameStore::shared();
    const auto frame = store.find(name);
    return frame || !m_retina ? frame.get() : store.find(Utils::getRetinaName(name)).get();
}

Rect Image::toSurface(const Rect& rect, Orientation held, const Size& window) {
    const auto [x, y] = rect.origin;
    const auto [width, height] = rect.size;
    switch (held) {
        case Orientation::Portrait: return rect;
        case Orientation::PortraitUpsideDown:
            return {window.width - width - x, window.height - height - y, width, height};
        case Orientation::LandscapeLeft: return {y, window.width - width - x, height, width};
        case Orientation::LandscapeRight: return {window.height - height - y, x, height, width};
    }
    return rect;
}

void Image::pushClipRect(const Rect& rect) {
    const Screen& screen = Screen::shared();
    const Rect converted = toSurface(rect, screen.orientation(), screen.windowSize());
    clipRects.push_back(clipRects.empty() ? converted : intersection(converted, clipRects.back()));
    applyClipRect();
}

void Image::popClipRect() {
    clipRects.pop_back();
    applyClipRect();
}

Rect Image::getClipRect() {
    if (!clipRects.empty()) return clipRects.back();
    const Size window = Screen::shared().windowSize();
    return {0, 0, window.width, window.height};
}

void Image::scissorTest(int x, int y, int width, int height) {
    Screen& screen = Screen::shared();
    const auto [across, up] = screen.pixelsInPoint();
    const auto pixel = [](float at) { return int(std::lround(at)); };
    const int left = pixel(x * across), bottom = pixel(y * up);
    screen.setScissor(left, bottom, pixel((x + width) * across) - left, pixel((y + height) * up) - bottom);
}

void Image::fillRect(int x, int y, int width, int height) {
    const PlainColour plain;
    glPushMatrix();
    glTranslatef(x, y, 0);
    glScalef(width, height, 1);
    glBindBuffer(GL_ARRAY_BUFFER, unitSquare);
    glVertexPointer(2, GL_FLOAT, 0, nullptr);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glPopMatrix();
}

void Image::drawRect(int x, int y, int width, int height, float lineWidth) {
    const int right = x + width - 1, top = y + height - 1;
    drawLine(x, y, right, y, lineWidth);
    drawLine(x, top, right, top, lineWidth);
    drawLine(x, y, x, top, lineWidth);
    drawLine(right, y, right, top, lineWidth);
}

void Image::drawLine(int x1, int y1, int x2, int y2, float lineWidth) {
    glLineWidth(lineWidth);
    drawPoints(GL_LINES, {{float(x1), float(y1)}, {float(x2), float(y2)}});
    glLineWidth(1);
}

void Image::fillTriangle(float x1, float y1, float x2, float y2, float x3, float y3) {
    drawPoints(GL_TRIANGLES, {{x1, y1}, {x2, y2}, {x3, y3}});
}

void Image::fillArc(int x, int y, float radius, int segments, float fromAngle, float toAngle) {
    if (segments < 1) return;
    const Point centre{float(x), float(y)};
    std::vector<Point> points{centre};
    for (int i = 0; i <= segments; ++i) {
        const float angle = fromAngle + i * (toAngle - fromAngle) / segments;
        points.push_back(centre + Point{std::cos(angle), std::sin(angle)} * radius);
    }
    drawPoints(GL_TRIANGLE_FAN, points);
}

unsigned Image::createVBuffer(float width, float height) {
    const Point corners[] = {{0, 0}, {0, height}, {width, 0}, {width, height}};
    GLuint buffer = 0;
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STATIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    return buffer;
}
