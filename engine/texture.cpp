#include "engine/texture.h"

#include <algorithm>

#include "engine/files.h"
#include "engine/gl.h"
#include "engine/log.h"

namespace engine {

Texture::Texture() : parameters{GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE} {
    auto& store = TextureStore::shared();
    std::lock_guard lock(store.mutex);
    store.living.insert(this);
}

Texture::~Texture() {
    auto& store = TextureStore::shared();
    std::lock_guard lock(store.mutex);
    store.living.erase(this);
    store.countBytes(byteSize(), 0);
    gl::deleteTexture(name);
}

bool Texture::initWithPicture(Picture* picture) {
    if (!picture) return false;
    picture->prepareForTexture();
    return initWithRgba(picture->pixels(), picture->width(), picture->height());
}

bool Texture::initWithRgba(const void* pixels, int width, int height) {
    if (width <= 0 || height <= 0) return false;
    const int most = gl::maxTextureSize();
    if (most > 0 && std::max(width, height) > most) {
        log("texture of %d x %d is too large for this device: %s", width, height, label.c_str());
        return false;
    }
    source = {};
    if (name != 0 && width == columns && height == rows) {
        gl::bindTexture(name);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        return true;
    }
    TextureStore::shared().countBytes(byteSize(), size_t(width) * height * 4);
    columns = width;
    rows = height;
    if (name == 0) glGenTextures(1, &name);
    gl::bindTexture(name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    applyParameters();
    return true;
}

Rect Texture::coordinatesOf(const Rect& part) const {
    constexpr float Edge = 1 / 32.f;
    return {(part.left() + Edge) / columns, (part.bottom() + Edge) / rows,
            (part.size.width - 2 * Edge) / columns, (part.size.height - 2 * Edge) / rows};
}

void Texture::setSmooth(bool value) {
    if (smooth == value) return;
    const unsigned filter = value ? GL_LINEAR : GL_NEAREST;
    setParameters(filter, filter, parameters.wrapS, parameters.wrapT);
}

void Texture::setParameters(unsigned minFilter, unsigned magFilter, unsigned wrapS, unsigned wrapT) {
    parameters = {minFilter, magFilter, wrapS, wrapT};
    smooth = magFilter == GL_LINEAR;
    if (name == 0) return;
    gl::bindTexture(name);
    applyParameters();
}

void Texture::applyParameters() {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, parameters.minFilter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, parameters.magFilter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, parameters.wrapS);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, parameters.wrapT);
}

bool Texture::isFileThere() const {
    const auto& path = source.file.path;
    return path && !path->empty() && Files::exists(*path);
}

void Texture::keepPixels() {
    if (name == 0 || passing || source.kept || source.paint || isFileThere()) return;
    const gl::Framebuffer framebuffer(name, columns, rows, false);
    if (framebuffer.isComplete()) saved = framebuffer.read();
}

/// picture: what its file holds now.
void Texture::restorePixels(Picture* picture) {
    const PictureSource again = source;
    if (!picture || !initWithPicture(picture)) {
        if (saved.empty() && !passing && !source.paint) log("texture comes back empty: %s", label.c_str());
        saved.resize(byteSize());
        initWithRgba(saved.data(), columns, rows);
    }
    saved = {};
    comesFrom(again);
}

namespace {

PictureSource::Pictures readPictures(const PictureSource& source) {
    const auto whole = adopt(Data::fromFile(*source.file.path));
    if (!whole) return {};
    const auto file = adopt(new Data(whole.get(), source.file.offset, source.file.size));
    if (source.read) return source.read(file.get());
    const auto picture = adopt(new Picture);
    if (!picture->initWithData(file.get())) return {};
    return {{source.number, picture}};
}

}  // namespace

TextureStore& TextureStore::shared() {
    static auto& store = *new TextureStore;  // outlives every texture, also those held by static objects
    return store;
}

Texture* TextureStore::put(const std::string& key, Texture* texture) {
    texture->setDebugName(key);
    std::lock_guard lock(mutex);
    textures[key] = texture;
    return texture;
}

Texture* TextureStore::add(Picture* picture, const std::string& key) {
    if (const auto known = find(key)) return known.get();
    const auto texture = adopt(new Texture);
    return texture->initWithPicture(picture) ? put(key, texture.get()) : nullptr;
}

Texture* TextureStore::addFile(const std::string& path) {
    if (const auto known = find(path)) return known.get();
    return addFile(path, readFile(path).get());
}

intrusive_ptr<Data> TextureStore::readFile(const std::string& path) {
    const auto file = adopt(Data::fromFile(path));
    const auto picture = adopt(new Picture);
    if (!picture->initWithData(file.get())) return nullptr;
    picture->prepareForTexture();
    file->setContent(picture);
    return file;
}

Texture* TextureStore::addFile(const std::string& path, Data* file) {
    const auto picture = file ? file->takeContent<Picture>() : nullptr;
    Texture* const texture = add(picture.get(), path);
    if (texture && picture) texture->comesFrom(file);
    return texture;
}

Texture* TextureStore::restore(const std::string& key, Picture* picture) {
    const auto texture = find(key);
    return texture && texture->initWithPicture(picture) ? texture.get() : nullptr;
}

intrusive_ptr<Texture> TextureStore::find(const std::string& key) const {
    std::lock_guard lock(mutex);
    const auto it = textures.find(key);
    return it == textures.end() ? nullptr : it->second;
}

void TextureStore::alias(const std::string& oldKey, const std::string& newKey) {
    if (const auto texture = find(oldKey)) put(newKey, texture.get());
}

void TextureStore::remove(const std::string& key) {
    std::lock_guard lock(mutex);
    textures.erase(key);
}

void TextureStore::removeAll() {
    std::lock_guard lock(mutex);
    textures.clear();
}

void TextureStore::purgeUnused() {
    std::lock_guard lock(mutex);
    std::erase_if(textures, [](const auto& entry) { return entry.second->references() == 1; });
}

size_t TextureStore::totalBytes() const {
    std::lock_guard lock(mutex);
    return bytes;
}

size_t TextureStore::maxBytes() const {
    std::lock_guard lock(mutex);
    return peakBytes;
}

int TextureStore::count() const {
    std::lock_guard lock(mutex);
    return static_cast<int>(textures.size());
}

void TextureStore::countBytes(size_t before, size_t now) {
    std::lock_guard lock(mutex);
    bytes += now - before;
    peakBytes = std::max(peakBytes, bytes);
}

void TextureStore::keepPixels() {
    std::lock_guard lock(mutex);
    for (Texture* texture : living) texture->keepPixels();
}

void TextureStore::dropKeptPixels() {
    std::lock_guard lock(mutex);
    for (Texture* texture : living) texture->saved = {};
}

void TextureStore::reloadAll() {
    std::lock_guard lock(mutex);
    gl::forgetContext();
    std::map<FilePart, std::vector<Texture*>> files;  // each is read once
    for (Texture* texture : living) {
        texture->name = 0;
        if (texture->columns == 0) continue;
        if (texture->saved.empty() && texture->isFileThere()) {
            files[texture->source.file].push_back(texture);
        } else {
            texture->restorePixels(texture->source.kept.get());
        }
    }
    for (const auto& [file, sharers] : files) {
        PictureSource::Pictures pictures = readPictures(sharers.front()->source);
        for (Texture* texture : sharers) texture->restorePixels(pictures[texture->source.number].get());
    }
}

void TextureStore::paintAll() {
    std::lock_guard lock(mutex);
    // Painting makes and drops others.
    const std::vector<intrusive_ptr<Texture>> all(living.begin(), living.end());
    for (const auto& texture : all) {
        if (texture->source.paint) texture->source.paint();
    }
}

}  // namespace engine
