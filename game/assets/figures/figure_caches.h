#pragma once

#include <map>
#include <string>

#include "game/assets/figures/skeleton_animation.h"
#include "game/assets/figures/skeleton_decoration.h"

/// What came in bundles, by their names. It stays for the next figure until someone has the unused dropped.
template <class T>
class FigureCache {
public:
    /// Null when it isn't here.
    T* get(const std::string& bundle) const {
        const auto entry = entries.find(bundle);
        return entry == entries.end() ? nullptr : entry->second.get();
    }
    void add(const std::string& bundle, T* content) { entries[bundle] = content; }
    void clear() { entries.clear(); }

protected:
    void removeUnused() {
        std::erase_if(entries, [](const auto& entry) { return entry.second->references() == 1; });
    }

private:
    std::map<std::string, engine::intrusive_ptr<T>> entries;
};

/// How figures move.
class SkeletonAnimationManager : public FigureCache<SkeletonAnimation> {
public:
    static SkeletonAnimationManager* sharedInstance();
    void removeUnusedAnimations() { removeUnused(); }
};

/// What they look like.
class SkeletonDecorationManager : public FigureCache<SkeletonArmorDecoration> {
public:
    static SkeletonDecorationManager* sharedInstance();
    void removeUnusedDecorators() { removeUnused(); }
};
