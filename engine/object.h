#pragma once

#include <atomic>
#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <utility>
#include <vector>

namespace engine {

using boost::intrusive_ptr;

/// Counted by hand or by intrusive_ptr. A new object has one reference, which belongs to whoever called
/// new; create<T>() hands that reference to the thread's pool.
class Object {
public:
    Object() = default;
    Object(const Object&) {}
    Object& operator=(const Object&) { return *this; }
    virtual ~Object();

    void retain() const { count.fetch_add(1, std::memory_order_relaxed); }
    void release() const;
    /// The pool of this thread releases the object when it drains: on the frame thread after each frame.
    void autorelease();
    int references() const { return count.load(std::memory_order_relaxed); }

    virtual void update(float dt);

private:
    mutable std::atomic<int> count{1};
};

inline void intrusive_ptr_add_ref(const Object* object) { object->retain(); }
inline void intrusive_ptr_release(const Object* object) { object->release(); }

/// Gets update(dt) from its owner; the engine never calls it by itself.
class UpdateTarget {
public:
    virtual ~UpdateTarget() = default;
    virtual void update(float dt) = 0;
};

/// Holds autoreleased objects of the thread that made it. The newest pool of a thread receives.
class Pool {
public:
    Pool();
    ~Pool();
    Pool(const Pool&) = delete;
    Pool& operator=(const Pool&) = delete;

    /// Releases everything, also what the released objects hand in meanwhile.
    void drain();
    static Pool* current();

private:
    friend class Object;
    std::vector<Object*> objects;
    Pool* outer;
};

/// The way of every factory: construct, then hand over to the pool.
template <class T, class... Arguments>
T* create(Arguments&&... arguments) {
    T* object = new T(std::forward<Arguments>(arguments)...);
    object->autorelease();
    return object;
}

/// Takes over the reference that came from new.
template <class T>
intrusive_ptr<T> adopt(T* object) {
    return intrusive_ptr<T>(object, false);
}

}  // namespace engine
