/*
 * Gathers what a figure's outfit needs and works out which pictures lie on each other for every
 * shape of its animation. getBundles names what must be loaded, take stores what has come, and
 * isComplete tells when hash may run. hash fills drawings, whose positions are the shape numbers
 * that the animation's frames carry. Until setReady has been called, getAction and getActionNames
 * answer as if the figure could do nothing.
 */
#include "game/assets/figures/skeleton.h"

#include <algorithm>

#include "game/core/format.h"
#include "game/core/utils.h"

using engine::AtlasFrame;

namespace {

int lastUdid = 0;

}  // namespace

// The first figure gets 1. Inside the parentheses outfit is the parameter, which is moved into the
// member.
Skeleton::Skeleton(Outfit outfit) : udid(++lastUdid), outfit(std::move(outfit)) {}

std::set<std::string> Skeleton::getBundles() const {
    // A set, since several decorations may share a bundle with each other or with the movements.
    std::set<std::string> bundles{outfit.bundle};
    for (const structDecor& decoration : outfit.decorations) bundles.insert(decoration.bundle);
    return bundles;
}

bool Skeleton::take(const std::string& name, SkeletonAnimation* movements,
                    SkeletonArmorDecoration* pictures) {
    if (name == outfit.bundle) {
        animation = movements;
        if (!animation) return false;
    }
    // There is no return before this loop because one bundle may hold both the movements and the
    // pictures of a decoration. A name that the outfit doesn't use changes nothing and counts as
    // success.
    for (structDecor& decoration : outfit.decorations) {
        if (decoration.bundle != name) continue;
        // Some weapons are invisible.
        if (!pictures || (pictures->isEmpty() && decoration.type != structDecor::Weapon)) return false;
        decoration.pictures = pictures;
    }
    return true;
}

bool Skeleton::isComplete() const {
    return animation &&
           std::ranges::all_of(outfit.decorations, [](const auto& worn) { return worn.pictures != nullptr; });
}

/// Skin lies under the face and the face under the hair; of each a figure has one. Then comes what was put
/// on, in that order.
void Skeleton::hash() {
    // Needs isComplete: from here on the animation and the pictures are used without a check for
    // null.
    drawings.assign(animation->getShapes().size(), {});
    for (const auto type : {structDecor::Skin, structDecor::Face, structDecor::Hair}) {
        // Searched from the back, so of two hairs in the list the later one is worn.
        const auto last = std::find_if(outfit.decorations.rbegin(), outfit.decorations.rend(),
                                       [type](const auto& decoration) { return decoration.type == type; });
        if (last != outfit.decorations.rend()) wear(*last);
    }
    for (const structDecor& decoration : outfit.decorations) {
        if (decoration.type == structDecor::Base) showOwnPictures(decoration);
        // Relies on the order of the enum: Armour and Weapon stand behind the types chosen above.
        if (decoration.type >= structDecor::Armour) wear(decoration);
    }
}

void Skeleton::showOwnPictures(const structDecor& decoration) {
    for (size_t i = 0; i < drawings.size(); ++i) {
        const std::string name = animation->getFramePictureName(animation->getShapes()[i].picture);
        if (AtlasFrame* const picture = decoration.pictures->find(name))
            drawings[i].pictures.push_back(picture);
    }
}

void Skeleton::wear(const structDecor& decoration) {
    for (const structLayerDecor& part : decoration.layers) {
        const std::set<int> layers = getLayers(decoration, part);
        for (size_t i = 0; i < drawings.size(); ++i) {
            const SkeletonAnimation::Shape& shape = animation->getShapes()[i];
            if (!layers.contains(shape.layer) || shape.decorIndex == SkeletonAnimation::Undecorated) continue;
            AtlasFrame* const picture = findPicture(decoration, part, shape.decorIndex);
            if (!picture) continue;
            // Garments worn later are appended, so they cover the earlier ones on the same shape.
            drawings[i].pictures.push_back(picture);
            if (decoration.type == structDecor::Weapon) drawings[i].isCentred = true;
        }
    }
}

/// Those of a weapon are numbered; a limb has a left and a right one.
std::set<int> Skeleton::getLayers(const structDecor& decoration, const structLayerDecor& part) const {
    std::set<int> layers;
    const auto add = [&](const std::string& name) {
        // For a part "body" that is above, "a_body" is tried first; a figure without that layer
        // gets "body".
        int layer = part.above ? animation->getLayerIDbyName("a_" + name) : -1;
        if (layer < 0) layer = animation->getLayerIDbyName(name);
        if (layer >= 0) layers.insert(layer);
        return layer >= 0;
    };
    if (decoration.type == structDecor::Weapon) {
        add(part.name);
        // Counts from 0 up to the first gap: with blade_0, blade_1 and blade_3 the last isn't
        // found.
        for (int i = 0; add(part.name + "_" + std::to_string(i));) ++i;
        return layers;
    }
    if (part.pair) {
        add(part.name + "l");
        add(part.name + "r");
    }
    // Paired armour covers just the left and right layers, while other paired parts, such as skin,
    // also take the layer with the plain name.
    if (!part.pair || decoration.type != structDecor::Armour) add(part.name);
    return layers;
}

AtlasFrame* Skeleton::findPicture(const structDecor& decoration, const structLayerDecor& part,
                                  int number) const {
    const auto find = [&](const char* directives) {
        const std::string bundle = Utils::getFileNameWithoutExtension(decoration.bundle);
        return decoration.pictures->find(Vesko::format(directives, bundle, part.name, number));
    };
    // For bundle "axe", part "blade" and number 7 a woman gets "axe_fblade_07.png" if it exists,
    // otherwise "axe_blade_07.png" like everybody else.
    AtlasFrame* const hers =
        outfit.isWoman && decoration.type == structDecor::Weapon ? find("%s_f%s_%02i.png") : nullptr;
    return hers ? hers : find("%s_%s_%02i.png");
}

const readyAction* Skeleton::getAction(const std::string& name) const {
    return ready ? animation->getAction(name) : nullptr;
}

std::vector<std::string> Skeleton::getActionNames() const {
    return ready ? animation->getActionNames() : std::vector<std::string>();
}
