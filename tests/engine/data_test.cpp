#include "engine/data.h"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace engine;

namespace {

std::string deflate(const std::string& bytes) {
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    packed.resize(size);
    return packed;
}

intrusive_ptr<Data> unpack(const std::string& bytes) { return adopt(inflate(bytes.data(), bytes.size())); }

struct Container {
    std::string magic = "CCZ!";
    uint16_t type = 0, version = 2;
    uint32_t length;
    std::string stream;

    intrusive_ptr<Data> unpack() const {
        std::string file = magic;
        const auto put = [&](uint32_t value, int bytes) {
            while (bytes--) file += static_cast<char>(value >> 8 * bytes);
        };
        put(type, 2), put(version, 2), put(0xdeadbeef, 4), put(length, 4);
        return adopt(inflateContainer(adopt(new Data(file + stream)).get()));
    }
};

}  // namespace

TEST(Data, APartKeepsTheWholeAlive) {
    auto whole = adopt(new Data(std::string("0123456789")));
    const auto part = adopt(new Data(whole.get(), 2, 6));
    const auto partOfPart = adopt(new Data(part.get(), 1, 100));
    const auto outside = adopt(new Data(whole.get(), 11, 1));
    whole.reset();
    EXPECT_EQ(part->text(), "234567");
    EXPECT_EQ(partOfPart->text(), "34567") << "a part ends where its whole does";
    EXPECT_EQ(outside->size(), 0u);
}

TEST(Inflate, UnpacksWholeStreamsOnly) {
    const std::string text(100000, 'x');
    const std::string packed = deflate(text);
    EXPECT_EQ(unpack(packed)->text(), text);
    EXPECT_EQ(unpack(deflate(""))->size(), 0u);

    EXPECT_FALSE(unpack(packed.substr(0, packed.size() - 1)));
    EXPECT_FALSE(unpack("no stream"));
    EXPECT_FALSE(unpack(""));
    std::string damaged = packed;
    damaged.back() ^= 1;
    EXPECT_FALSE(unpack(damaged));
    EXPECT_FALSE(unpack(deflate(std::string(MaxUnpackedSize + 1, '\0'))));
}

TEST(Inflate, ContainersMustKeepTheirWord) {
    const std::string text = "a picture", stream = deflate(text);
    const uint32_t length = text.size();
    const auto unpacked = Container{.length = length, .stream = stream}.unpack();
    ASSERT_TRUE(unpacked);
    EXPECT_EQ(unpacked->text(), text);

    const Container bad[] = {
        {.magic = "CCZ?", .length = length, .stream = stream},
        {.type = 1, .length = length, .stream = stream},
        {.version = 3, .length = length, .stream = stream},
        {.length = length - 1, .stream = stream},
        {.length = length + 1, .stream = stream},
        {.length = 0, .stream = deflate("")},
        {.length = 0xffffffff, .stream = stream},
        {.length = length, .stream = ""},
    };
    for (const auto& container : bad) EXPECT_FALSE(container.unpack()) << &container - bad;
}

TEST(Base64, EncodesAndDecodes) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xef\xbe~", "/+++fg=="}};
    for (const auto& [bytes, text] : cases) {
        std::string decoded;
        EXPECT_EQ(base64Encode(std::string(bytes)), text);
        EXPECT_TRUE(base64Decode(text, decoded));
        EXPECT_EQ(decoded, bytes);
    }
    for (const char* text : {"Zg", "Z===", "Zm9*", "Zg==Zg==", "=Zg="}) {
        std::string decoded = "kept";
        EXPECT_FALSE(base64Decode(text, decoded)) << text;
        EXPECT_EQ(decoded, "kept");
    }
}
