/*
 * Checks that a pool keeps created objects until drain(), after which an object lives on only if
 * somebody else, here an intrusive_ptr, holds it.
 */
#include "engine/object.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Probe : Object {
    explicit Probe(int& deaths) : deaths(deaths) {}
    ~Probe() override { ++deaths; }
    int& deaths;
};

}  // namespace

TEST(Pool, KeepsObjectsUntilItDrains) {
    int deaths = 0;
    Pool pool;
    create<Probe>(deaths);
    intrusive_ptr<Probe> kept = create<Probe>(deaths);
    EXPECT_EQ(deaths, 0);
    pool.drain();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(kept->references(), 1);
}
