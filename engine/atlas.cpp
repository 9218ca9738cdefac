/*
 * Cuts a texture into named frames as a dictionary describes them, and keeps frames by name in a
 * store for the whole process. Pins count who needs a frame to stay: adding and pinning raise
 * them, unpinning lowers them, and a purge drops frames that have no pins and no holder outside
 * the store. Removing by dictionary or altogether ignores pins. A mutex guards the map.
 */
#include <cstdlib>

#include "engine/texture.h"

namespace engine {

namespace {

// Numbers are stored as text. A missing key gives the fallback, while text that doesn't start with
// a number gives 0.
float number(const Dictionary& description, const char* key, float otherwise = 0) {
    const auto* text = description.find<String>(key);
    return text ? std::strtof(text->text.c_str(), nullptr) : otherwise;
}

AtlasFrame* readFrame(const Dictionary& description, Texture* texture) {
    const Rect area(number(description, "x"), number(description, "y"), number(description, "width"),
                    number(description, "height"));
    // Without an original size the frame counts as untrimmed: a width of 30 is then also the
    // original width.
    const Size original{number(description, "originalWidth", area.size.width),
                        number(description, "originalHeight", area.size.height)};
    return new AtlasFrame(texture, area, original,
                          {number(description, "offsetX"), number(description, "offsetY")});
}

}  // namespace

AtlasFrame::AtlasFrame(Texture* texture, const Rect& rect) : AtlasFrame(texture, rect, rect.size, {}) {}

AtlasFrame::AtlasFrame(Texture* texture, const Rect& rect, const Size& original, const Point& offset)
    : source(texture), area(rect), original(original), shift(offset) {}

// Starts at the same corner of the texture. The part's own size becomes its original size and its
// offset is zero, so the trimming of the whole frame isn't carried over.
AtlasFrame* AtlasFrame::part(float width, float height) const {
    auto* copy = create<AtlasFrame>(source.get(), Rect(area.origin.x, area.origin.y, width, height));
    copy->setRetina(retina);
    return copy;
}

AtlasFrames readAtlas(const Dictionary* dictionary, Texture* texture) {
    AtlasFrames frames;
    const auto* descriptions = dictionary ? dictionary->find<Dictionary>("frames") : nullptr;
    if (!descriptions || !texture) return frames;
    for (const auto& [name, entry] : *descriptions) {
        const auto* description = dynamic_cast<const Dictionary*>(entry.get());
        if (description) frames.emplace_hint(frames.end(), name, adopt(readFrame(*description, texture)));
    }
    return frames;
}

// Never destroyed, so code that runs while the process ends can still use it.
FrameStore& FrameStore::shared() {
    static auto& store = *new FrameStore;
    return store;
}

void FrameStore::add(const AtlasFrames& added) {
    std::lock_guard lock(mutex);
    for (const auto& [name, frame] : added) {
        Entry& entry = frames[name];
        // The same texture keeps the old frame and adds a pin; another texture brings a new frame
        // and starts the count again. Two adds with one texture make 2 pins, a third with another
        // makes 1.
        if (!entry.frame || entry.frame->texture() != frame->texture()) entry = {frame, 0};
        ++entry.pins;
    }
}

intrusive_ptr<AtlasFrame> FrameStore::find(const std::string& name) const {
    std::lock_guard lock(mutex);
    const auto it = frames.find(name);
    return it == frames.end() ? nullptr : it->second.frame;
}

void FrameStore::pinAll(Texture* texture) {
    std::lock_guard lock(mutex);
    for (auto& [name, entry] : frames) {
        if (entry.frame->texture() == texture) ++entry.pins;
    }
}

void FrameStore::unpinAll(Texture* texture) {
    std::lock_guard lock(mutex);
    for (auto& [name, entry] : frames) {
        // Stops at zero, so that one unpinning too many can't cancel a later pin.
        if (entry.frame->texture() == texture && entry.pins > 0) --entry.pins;
    }
}

void FrameStore::remove(Dictionary* dictionary) {
    const auto* descriptions = dictionary ? dictionary->find<Dictionary>("frames") : nullptr;
    if (!descriptions) return;
    std::lock_guard lock(mutex);
    for (const auto& name : descriptions->keys()) frames.erase(name);
}

void FrameStore::removeAll() {
    std::lock_guard lock(mutex);
    frames.clear();
}

void FrameStore::purgeUnused() {
    std::lock_guard lock(mutex);
    std::erase_if(frames, [](const auto& item) {
        const Entry& entry = item.second;
        // The one reference is the store's own. The lock keeps find() from handing the frame out
        // between this check and the removal.
        return entry.pins == 0 && entry.frame->references() == 1;
    });
}

}  // namespace engine
