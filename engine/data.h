#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

/// Where bytes can be read again. Parts and whole share the path: a download gets one when it has been
/// stored, for the frame thread. Empty: nowhere.
struct FilePart {
    std::shared_ptr<std::string> path;
    size_t offset = 0, size = 0;

    auto operator<=>(const FilePart&) const = default;
};

/// Bytes that don't change: owned, or a part of another Data, which it keeps alive.
class Data : public Object {
public:
    Data(const void* bytes, size_t size);
    explicit Data(std::vector<uint8_t>&& buffer);
    explicit Data(const std::string& bytes) : Data(bytes.data(), bytes.size()) {}
    /// The part must lie within the whole; what doesn't is cut off.
    Data(Data* whole, size_t offset, size_t size);
    Data(const Data&) = delete;
    Data& operator=(const Data&) = delete;

    /// A new object that the caller owns, or null. Safe on workers; reads package files too.
    static Data* fromFile(const std::string& path);

    const uint8_t* bytes() const { return first; }
    size_t size() const { return length; }
    std::string text() const { return {reinterpret_cast<const char*>(first), length}; }

    FilePart file() const { return {path, offset, length}; }

    /// What the bytes say, read by a worker so that no frame has to: a picture, the list of an atlas, a
    /// table.
    void setContent(intrusive_ptr<Object> read) { content = std::move(read); }
    /// Whoever takes it has it alone. Null when there is none of that kind.
    template <class T>
    intrusive_ptr<T> takeContent() {
        const intrusive_ptr<T> found(dynamic_cast<T*>(content.get()));
        if (found) content = nullptr;
        return found;
    }

private:
    std::vector<uint8_t> buffer;
    intrusive_ptr<Data> owner;
    const uint8_t* first = nullptr;
    size_t length = 0;
    std::shared_ptr<std::string> path;
    size_t offset = 0;
    intrusive_ptr<Object> content;
};

/// No stream and no container unpacks to more than this.
constexpr size_t MaxUnpackedSize = 128u << 20;

/// Unpacks one zlib stream. The caller owns the result; null when it is damaged or too long.
Data* inflate(const void* bytes, size_t size);
/// Unpacks the container of compressed textures (magic "CCZ!"). Null when it is not one.
Data* inflateContainer(Data* packed);
bool isContainer(const Data* data);

std::string base64Encode(const void* bytes, size_t size);
inline std::string base64Encode(const std::string& bytes) { return base64Encode(bytes.data(), bytes.size()); }
/// False when the text is not Base64.
bool base64Decode(const std::string& text, std::string& bytes);

}  // namespace engine
