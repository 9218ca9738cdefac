#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/assets/figures/skeleton.h"
#include "game/assets/resources/file_request.h"

struct Bundle;
struct UserLooks;
template <class T>
class AmfLongMap;

/// Dresses figures: fetches the bundles that aren't here yet, and announces each figure with
/// EvtSkeletonHashReady. One that was announced as missing can still come, as long as somebody waits for it.
class BinaryBattleManager {
public:
    static BinaryBattleManager* sharedInstance();

    /// A bot, a mount or a ghost: everything is in one bundle.
    engine::intrusive_ptr<Skeleton> initSkelet(const std::string& bundle);
    /// A hero, see heroOutfit().
    engine::intrusive_ptr<Skeleton> initSkelet(long gender, const UserLooks& looks,
                                               const AmfLongMap<long>& parts, const std::string& mount);
    /// Nobody waits for this figure any more.
    void clearSkelet(const Skeleton* skeleton);
    /// Nobody waits for any.
    void clear();

private:
    BinaryBattleManager() = default;

    engine::intrusive_ptr<Skeleton> load(Outfit outfit);
    void request(const std::string& bundle);
    void onMissing(const std::string& bundle);
    void forgetUnwanted();
    void onUnpacked(const std::string& name, const Bundle& bundle);
    /// False when a figure can't use what was in it.
    bool deliver(const std::string& bundle, SkeletonAnimation* animation, SkeletonArmorDecoration* pictures);
    void checkDone();

    std::vector<engine::intrusive_ptr<Skeleton>> waiting;
    std::map<std::string, FileRequest> onTheirWay;  // by bundle, until it is unpacked
};
