#include <gtest/gtest.h>

#include "engine/picture_memory.h"

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    engine::keepDecodedPictures();
    return RUN_ALL_TESTS();
}
