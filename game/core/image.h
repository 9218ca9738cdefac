#pragma once

#include <string>

#include "engine/containers.h"
#include "engine/types.h"

namespace engine {
class AtlasFrame;
class Data;
class Picture;
class Texture;
enum class Orientation;
}  // namespace engine

/// The game's textures and atlas frames by name, clip rectangles, and plain shapes in the current colour.
/// Keys of textures are the paths of their files.
class Image {
public:
    /// Pictures come at double size, under names with "@2x".
    static bool& m_retina;
    static constexpr int m_retinaPixelScale = 2;
    static constexpr float m_retinaSpriteScale = 0.5f;

    static void init();
    /// Also drops every texture.
    static void free();

    // Textures. The kind of data follows from the key: ".png", ".jpg" or ".pvr", anywhere in it.
    /// An existing texture is answered as it is. keepAlive: it stays when unused ones are dropped.
    static engine::Texture* createTexture(const std::string& key, engine::Data* data, bool retina,
                                          bool keepAlive);
    static engine::Texture* createTextureFromImage(engine::Picture* image, const std::string& key);
    /// What both make of a file, so that a worker can do it before: then the frame only hands the pixels on.
    /// Null when it can't be read.
    static engine::intrusive_ptr<engine::Picture> readPicture(const std::string& key, engine::Data* data);
    /// New content for an existing texture.
    static engine::Texture* restoreTexture(const std::string& key, engine::Data* data);
    static engine::Texture* getTexture(const std::string& key);
    static engine::Texture* getTextureOrAtlasTexture(const std::string& key);
    static void renameTexture(const std::string& oldKey, const std::string& newKey);
    static void deleteTexture(const std::string& key);
    static void removeUnusedTextures();
    /// In bytes: all textures now, and the most that there were.
    static size_t getMemory();
    static size_t getMaxMemory();
    static int getTotalTexture();
    /// What the textures should fit into, in MB; nothing enforces it.
    static float getMaxGLMemory();

    // Atlas frames.
    static void addSpriteFramesFromDictionary(engine::Dictionary* dictionary, engine::Texture* texture);
    static void retainSpriteFramesFromTexture(engine::Texture* texture);
    static void releaseSpriteFramesFromTexture(engine::Texture* texture);
    static void releaseSpriteFramesFromDictionary(engine::Dictionary* dictionary);
    static void removeUnusedSpriteFrames();
    /// On a retina screen also finds the frame's retina twin.
    static engine::AtlasFrame* getSpriteFrame(const std::string& name);

    // Clipping, in points. Each rectangle is cut to the one below it.
    static void pushClipRect(const engine::Rect& rect);
    static void popClipRect();
    /// The whole window when nothing is clipped.
    static engine::Rect getClipRect();
    static void scissorTest(int x, int y, int width, int height);
    /// From the window as it is held to the surface, which never turns.
    static engine::Rect toSurface(const engine::Rect& rect, engine::Orientation held,
                                  const engine::Size& window);

    // Shapes in the current GL colour.
    static void fillRect(int x, int y, int width, int height);
    static void drawRect(int x, int y, int width, int height, float lineWidth);
    static void drawLine(int x1, int y1, int x2, int y2, float lineWidth);
    static void fillTriangle(float x1, float y1, float x2, float y2, float x3, float y3);
    /// Angles in radians.
    static void fillArc(int x, int y, float radius, int segments, float fromAngle, float toAngle);
    /// A GL buffer with the corners of a rectangle, as a triangle strip.
    static unsigned createVBuffer(float width, float height);
};
