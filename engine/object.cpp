/*
 * Counts references and postpones releases: autoreleased objects wait in the newest pool of their
 * thread until it drains. Nested pools are chained through outer.
 */
#include "engine/object.h"

#include "engine/log.h"

namespace engine {

namespace {
thread_local Pool* newest = nullptr;
}

Object::~Object() = default;
void Object::update(float) {}

void Object::release() const {
    // The ordering lets the deleting thread see what other threads wrote before they let go.
    if (count.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
}

void Object::autorelease() {
    if (newest) {
        newest->objects.push_back(this);
    } else {
        log("autorelease without a pool: the object stays alive");
    }
}

Pool::Pool() : outer(newest) { newest = this; }

Pool::~Pool() {
    drain();
    if (newest == this) newest = outer;
}

void Pool::drain() {
    while (!objects.empty()) {
        std::vector<Object*> batch;
        // Releasing may autorelease more objects, so the list is emptied before the walk and
        // looked at again after it.
        batch.swap(objects);
        for (Object* object : batch) object->release();
    }
}

Pool* Pool::current() { return newest; }

}  // namespace engine
