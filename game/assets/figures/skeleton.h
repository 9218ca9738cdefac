#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/texture.h"
#include "game/assets/figures/skeleton_animation.h"
#include "game/assets/figures/skeleton_decoration.h"

/// What a figure needs before it can be shown.
struct Outfit {
    std::string bundle;  // holds its movements
    std::vector<structDecor> decorations;
    bool isWoman = false;  // some weapons look different in her hands
};

/// One dressed figure. Whoever changes clothes gets a new one, so what is still on its way for the old
/// clothes can't spoil the new.
class Skeleton : public engine::Object {
public:
    explicit Skeleton(Outfit outfit);

    /// The "skid" of EvtSkeletonHashReady.
    int getUdid() const { return udid; }

    // Getting dressed.
    std::set<std::string> getBundles() const;
    /// A bundle has come. False when this figure needs it and can't use what was in it.
    bool take(const std::string& bundle, SkeletonAnimation* animation, SkeletonArmorDecoration* pictures);
    /// Everything has come.
    bool isComplete() const;
    /// Chooses the pictures of every layer, on the background worker.
    void hash();
    void setReady() { ready = true; }

    // Dressed.
    bool isReady() const { return ready; }
    /// Null when it can't do that, and before it is ready.
    const readyAction* getAction(const std::string& name) const;
    std::vector<std::string> getActionNames() const;

    /// What a layer shows, the lowest picture first. All have their top left corner in common.
    struct Drawing {
        std::vector<engine::intrusive_ptr<engine::AtlasFrame>> pictures;
        bool isCentred = false;  // its anchor is the middle, not the top left corner
    };
    const Drawing& getDrawing(uint32_t shape) const { return drawings[shape]; }

private:
    void showOwnPictures(const structDecor& decoration);
    void wear(const structDecor& decoration);
    std::set<int> getLayers(const structDecor& decoration, const structLayerDecor& part) const;
    engine::AtlasFrame* findPicture(const structDecor& decoration, const structLayerDecor& part,
                                    int number) const;

    const int udid;
    Outfit outfit;
    engine::intrusive_ptr<SkeletonAnimation> animation;
    std::vector<Drawing> drawings;  // by shape
    bool ready = false;
};
