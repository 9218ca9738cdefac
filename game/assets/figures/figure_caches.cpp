#include "game/assets/figures/figure_caches.h"

SkeletonAnimationManager* SkeletonAnimationManager::sharedInstance() {
    static auto* const instance = new SkeletonAnimationManager;
    return instance;
}

SkeletonDecorationManager* SkeletonDecorationManager::sharedInstance() {
    static auto* const instance = new SkeletonDecorationManager;
    return instance;
}
