#include "game/assets/figures/binary_battle_manager.h"

#include <algorithm>
#include <memory>

#include "game/assets/figures/bundle.h"
#include "game/assets/figures/figure_caches.h"
#include "game/assets/figures/hero_outfit.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/background_tasks.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/model.h"
#include "game/core/services.h"

using engine::intrusive_ptr;

namespace {

void notify(const Skeleton& skeleton, bool success) {
    Model::sharedInstance()->scheduleEvent(EvtSkeletonHashReady,
                                           {{"skid", skeleton.getUdid()}, {"success", success}});
}

class SkeletonHashTask : public BackgroundTasks::RunnableTask {
public:
    explicit SkeletonHashTask(Skeleton* skeleton) : skeleton(skeleton) {}

    void run() override {
        skeleton->hash();
        done = true;
    }
    void onTaskDone() override {
        const std::unique_ptr<SkeletonHashTask> self(this);
        if (done) skeleton->setReady();
        notify(*skeleton, done);
    }

private:
    const intrusive_ptr<Skeleton> skeleton;
    bool done = false;
};

}  // namespace

BinaryBattleManager* BinaryBattleManager::sharedInstance() {
    static auto* const instance = new BinaryBattleManager;
    return instance;
}

intrusive_ptr<Skeleton> BinaryBattleManager::initSkelet(const std::string& bundle) {
    return load({bundle, {{structDecor::Base, bundle}}});
}

intrusive_ptr<Skeleton> BinaryBattleManager::initSkelet(long gender, const UserLooks& looks,
                                                        const AmfLongMap<long>& parts,
                                                        const std::string& mount) {
    return load(heroOutfit(gender, looks, parts, mount));
}

intrusive_ptr<Skeleton> BinaryBattleManager::load(Outfit outfit) {
    const auto skeleton = engine::adopt(new Skeleton(std::move(outfit)));
    const std::set<std::string> bundles = skeleton->getBundles();
    if (bundles.contains("")) {
        notify(*skeleton, false);
        return skeleton;
    }
    waiting.push_back(skeleton);
    for (const std::string& bundle : bundles) {
        auto* const animation = SkeletonAnimationManager::sharedInstance()->get(bundle);
        auto* const pictures = SkeletonDecorationManager::sharedInstance()->get(bundle);
        if (!skeleton->take(bundle, animation, pictures)) request(bundle);
    }
    checkDone();
    return skeleton;
}

void BinaryBattleManager::clearSkelet(const Skeleton* skeleton) {
    std::erase(waiting, skeleton);
    forgetUnwanted();
}

void BinaryBattleManager::clear() {
    waiting.clear();
    onTheirWay.clear();
}

void BinaryBattleManager::request(const std::string& bundle) {
    const auto [entry, isNew] = onTheirWay.try_emplace(bundle);
    if (!isNew && !entry->second.isFileMissing()) return;
    entry->second.ask(bundle, [this, bundle](engine::Data* data, bool) {
        if (!data) return onMissing(bundle);
        unpackBundle(data, [this, bundle](const Bundle& unpacked) { onUnpacked(bundle, unpacked); });
    });
}

void BinaryBattleManager::onMissing(const std::string& bundle) {
    core::services().showLine(Vesko::format("BinaryBattleManager::onFileError \"%s\"\n", bundle));
    for (const auto& skeleton : waiting)
        if (skeleton->getBundles().contains(bundle)) notify(*skeleton, false);
    forgetUnwanted();
}

/// Of those that are missing. What is on its way may come: somebody else will wear it.
void BinaryBattleManager::forgetUnwanted() {
    std::erase_if(onTheirWay, [this](const auto& entry) {
        const auto needsIt = [&](const auto& it) { return it->getBundles().contains(entry.first); };
        return entry.second.isFileMissing() && std::ranges::none_of(waiting, needsIt);
    });
}

void BinaryBattleManager::onUnpacked(const std::string& name, const Bundle& bundle) {
    if (!onTheirWay.erase(name)) return;
    const auto pictures = engine::adopt(new SkeletonArmorDecoration(bundle.pictures));
    SkeletonDecorationManager::sharedInstance()->add(name, pictures.get());
    if (bundle.animation) SkeletonAnimationManager::sharedInstance()->add(name, bundle.animation.get());
    if (!deliver(name, bundle.animation.get(), pictures.get())) {
        ResourceManager::sharedInstance()->removeDamagedFile(name);
    }
}

bool BinaryBattleManager::deliver(const std::string& bundle, SkeletonAnimation* animation,
                                  SkeletonArmorDecoration* pictures) {
    const size_t failures = std::erase_if(waiting, [&](const auto& skeleton) {
        if (skeleton->take(bundle, animation, pictures)) return false;
        notify(*skeleton, false);
        return true;
    });
    checkDone();
    return failures == 0;
}

void BinaryBattleManager::checkDone() {
    std::erase_if(waiting, [](const auto& skeleton) {
        if (!skeleton->isComplete()) return false;
        BackgroundTasks::sharedInstance()->addTask(new SkeletonHashTask(skeleton.get()));
        return true;
    });
}
