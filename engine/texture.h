#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <unordered_set>
#include <vector>

#include "engine/containers.h"
#include "engine/data.h"
#include "engine/picture.h"
#include "engine/types.h"

namespace engine {

/// Where a texture's picture comes from again after a lost surface.
struct PictureSource {
    /// The pictures of a file that holds several, by their numbers there.
    using Pictures = std::map<int, intrusive_ptr<Picture>>;

    FilePart file{};
    Pictures (*read)(Data* file) = nullptr;  // null: the file is one picture
    int number = 0;
    intrusive_ptr<Picture> kept{};  // for small ones without a file
    std::function<void()> paint{};  // for what was painted into the texture, see Canvas::paint()
};

/// Always exactly as large as its picture. Lives through a lost surface: it is filled again under the same
/// object.
class Texture : public Object {
public:
    Texture();
    ~Texture() override;

    bool initWithPicture(Picture* picture);
    /// Null leaves the pixels open, for whoever draws over all of them.
    bool initWithRgba(const void* pixels, int width, int height);
    /// Without a source the pixels are kept in main memory as long as the surface may be lost.
    void comesFrom(const PictureSource& again) { source = again; }
    /// The file is the picture.
    void comesFrom(const Data* file) { source = {.file = file->file()}; }
    /// It is drawn anew in every frame, and may come back empty.
    void setIsPassing(bool on) { passing = on; }

    /// In pixels.
    int width() const { return columns; }
    int height() const { return rows; }
    Size size() const { return {float(columns), float(rows)}; }
    unsigned glName() const { return name; }
    /// A part of it, given in pixels, as GL counts. It ends just inside its edges: a pixel of the screen that
    /// lies on one could show what is beside it.
    Rect coordinatesOf(const Rect& part) const;
    size_t byteSize() const { return size_t(columns) * rows * 4; }

    /// Off: nearest pixel.
    void setSmooth(bool smooth);
    bool isSmooth() const { return smooth; }
    void setParameters(unsigned minFilter, unsigned magFilter, unsigned wrapS, unsigned wrapT);

    bool isRetina() const { return retina; }
    void setRetina(bool value) { retina = value; }
    const std::string& debugName() const { return label; }
    void setDebugName(const std::string& text) { label = text; }

private:
    friend class TextureStore;
    void applyParameters();
    void keepPixels();
    bool isFileThere() const;
    void restorePixels(Picture* picture);

    struct Parameters {
        unsigned minFilter, magFilter, wrapS, wrapT;
    };
    unsigned name = 0;
    int columns = 0, rows = 0;
    bool smooth = true, retina = false, passing = false;
    Parameters parameters;
    PictureSource source;
    std::string label;
    std::vector<uint8_t> saved;  // pixels read back while the surface may be lost
};

/// Textures by key. Searching is safe on workers.
class TextureStore {
public:
    static TextureStore& shared();

    /// An existing key answers its texture and ignores the new content. Null when it can't be decoded.
    Texture* add(Picture* picture, const std::string& key);
    /// From a package or disk file; key = path.
    Texture* addFile(const std::string& path);
    /// The long part of it, for a worker: the file with its picture as content. Null when it can't be read.
    static intrusive_ptr<Data> readFile(const std::string& path);
    Texture* addFile(const std::string& path, Data* file);
    /// New pixels for the texture that a key already has; the object stays. Null without one.
    Texture* restore(const std::string& key, Picture* picture);

    intrusive_ptr<Texture> find(const std::string& key) const;
    /// The texture is also found under the new key.
    void alias(const std::string& oldKey, const std::string& newKey);
    void remove(const std::string& key);
    void removeAll();
    /// Drops what nobody else holds.
    void purgeUnused();

    /// Of all living textures.
    size_t totalBytes() const;
    /// The most that there ever was.
    size_t maxBytes() const;
    /// Of cached textures.
    int count() const;

    /// Reads back every living texture without a file, cached or not: before the surface can be lost.
    void keepPixels();
    /// The surface was not lost after all.
    void dropKeptPixels();
    /// Fills them all again, under the same objects, in a new GL context. What was painted comes back empty.
    void reloadAll();
    /// Paints it again, when all else is back.
    void paintAll();

private:
    friend class Texture;
    TextureStore() = default;
    Texture* put(const std::string& key, Texture* texture);
    void countBytes(size_t before, size_t now);

    mutable std::recursive_mutex mutex;  // a texture that dies inside a call reports here too
    std::map<std::string, intrusive_ptr<Texture>> textures;
    std::unordered_set<Texture*> living;
    size_t bytes = 0, peakBytes = 0;
};

/// A picture of an atlas. Sizes are in texture pixels; the rectangle runs from the texture's top left.
class AtlasFrame : public Object {
public:
    AtlasFrame(Texture* texture, const Rect& rect);
    AtlasFrame(Texture* texture, const Rect& rect, const Size& original, const Point& offset);

    Texture* texture() const { return source.get(); }
    const Rect& rect() const { return area; }
    const Size& originalSize() const { return original; }
    const Point& offset() const { return shift; }
    bool isRetina() const { return retina; }
    void setRetina(bool value) { retina = value; }

    /// A copy cut to width x height pixels from the top left.
    AtlasFrame* part(float width, float height) const;

private:
    intrusive_ptr<Texture> source;
    Rect area;
    Size original;
    Point shift;
    bool retina = false;
};

using AtlasFrames = std::map<std::string, intrusive_ptr<AtlasFrame>>;

/// What an atlas file describes: "frames" -> name -> x, y, width, height, offsetX, offsetY, originalWidth,
/// originalHeight as texts. Safe on workers, also while the texture has no pixels yet.
AtlasFrames readAtlas(const Dictionary* dictionary, Texture* texture);

/// Atlas pictures by name. Searching is safe on workers.
class FrameStore {
public:
    static FrameStore& shared();

    /// Pins each once. A name that comes again belongs to the newer texture.
    void add(const AtlasFrames& added);
    intrusive_ptr<AtlasFrame> find(const std::string& name) const;

    /// Pinned frames stay through purgeUnused.
    void pinAll(Texture* texture);
    void unpinAll(Texture* texture);
    /// Drops the frames that this dictionary names, with their pins.
    void remove(Dictionary* dictionary);
    void removeAll();
    void purgeUnused();

private:
    FrameStore() = default;

    struct Entry {
        intrusive_ptr<AtlasFrame> frame;
        int pins = 0;
    };
    mutable std::mutex mutex;
    std::map<std::string, Entry> frames;
};

}  // namespace engine
