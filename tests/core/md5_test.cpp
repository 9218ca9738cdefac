#include "game/core/md5.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

std::string digest(const std::string& text) {
    std::istringstream in(text);
    return MD5(in).hex_digest();
}

}  // namespace

TEST(MD5, DigestsTexts) {
    EXPECT_EQ(digest(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(digest("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    std::string digits;
    for (int i = 0; i < 8; ++i) digits += "1234567890";
    EXPECT_EQ(digest(digits), "57edf4a22be3c955ac49da2e2107b67a");
    EXPECT_EQ(digest("Привет"), "8a669e9418750c81ab90ae159a8ec410");
    // Around the end of a block, where the padding needs another one.
    EXPECT_EQ(digest(digits.substr(0, 55)), "c9ccf168914a1bcfc3229f1948e67da0");
    EXPECT_EQ(digest(digits.substr(0, 56)), "49f193adce178490e34d1b3a4ec0064c");
}

TEST(MD5, TakesPiecesOfAnySize) {
    const std::string text(300, 'x');
    MD5 pieces;
    for (unsigned at = 0, size = 1; at < text.size(); at += size, ++size) {
        size = std::min<unsigned>(size, text.size() - at);
        pieces.update(reinterpret_cast<const unsigned char*>(text.data()) + at, size);
    }
    pieces.finalize();
    EXPECT_EQ(pieces.hex_digest(), digest(text));
}

TEST(MD5, IsDoneOnceFinalized) {
    std::istringstream in("abc");
    MD5 done(in);
    testing::internal::CaptureStderr();
    done.update(reinterpret_cast<const unsigned char*>("d"), 1);
    done.finalize();
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "MD5::update:  Can't update a finalized digest!\n"
              "MD5::finalize:  Already finalized this digest!\n");
    EXPECT_EQ(done.hex_digest(), "900150983cd24fb0d6963f7d28e17f72");
}
