#pragma once

#include <string>
#include <vector>

#include "engine/texture.h"

/// The pictures of one bundle. Everybody who wears it shares them.
class SkeletonArmorDecoration : public engine::Object {
public:
    explicit SkeletonArmorDecoration(engine::AtlasFrames pictures) : pictures(std::move(pictures)) {}

    bool isEmpty() const { return pictures.empty(); }
    /// Null when there is no picture of that name.
    engine::AtlasFrame* find(const std::string& name) const {
        const auto picture = pictures.find(name);
        return picture == pictures.end() ? nullptr : picture->second.get();
    }

private:
    const engine::AtlasFrames pictures;
};

/// A part of the body that a garment covers, as it is called in the names of layers and pictures.
struct structLayerDecor {
    std::string name;
    bool above = false;  // drawn on the layer above the body, when the figure has one
    bool pair = false;   // there is a left and a right one
};

/// How a figure wears a bundle.
struct structDecor {
    enum Type { Base, Skin, Hair, Face, Armour, Weapon };  // Base: the figure's own pictures

    Type type;
    std::string bundle;
    std::vector<structLayerDecor> layers{};
    engine::intrusive_ptr<SkeletonArmorDecoration> pictures{};  // null until they have come
};
