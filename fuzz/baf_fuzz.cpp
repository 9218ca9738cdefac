// The movements of figures; every frame is looked at, and the figure puts its clothes on.
#include "game/assets/figures/skeleton.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    using engine::adopt;
    const auto file = adopt(new engine::Data(bytes, size));
    // Input that yields no animation ends the run here, as there is nothing to play.
    const auto animation = adopt(SkeletonAnimation::createThreadSafe(file.get()));
    if (!animation) return 0;

    const auto texture = adopt(new engine::Texture);
    const auto picture = adopt(new engine::AtlasFrame(texture.get(), {0, 0, 1, 1}));
    // The picture names repeat the packs and parts given to the skeleton below: mail with arm, axe
    // with weapon1. One picture serves for all three.
    const auto clothes = adopt(new SkeletonArmorDecoration(
        {{"own.png", picture}, {"mail_arm_00.png", picture}, {"axe_weapon1_00.png", picture}}));
    Skeleton skeleton({"a.tar",
                       {{structDecor::Base, "a.tar"},
                        {structDecor::Armour, "mail.tar", {{"arm", true, true}}},
                        {structDecor::Weapon, "axe.tar", {{"weapon1"}}}},
                       true});
    // Each pack named in the constructor gets the same animation and clothes, before setReady() is
    // called.
    for (const std::string name : {"a.tar", "mail.tar", "axe.tar"})
        skeleton.take(name, animation.get(), clothes.get());
    skeleton.hash();
    skeleton.setReady();

    // Being volatile, the sum counts as observable, so the optimiser must keep it.
    volatile size_t pictures = 0;
    for (const std::string& name : skeleton.getActionNames()) {
        const readyAction* const action = skeleton.getAction(name);
        // A null action skips the loop; the frame count is asked for only after that test.
        for (int i = 0; action && i < action->getFramesCount(); ++i) {
            for (const readyFrame& frame : action->getFrames(i))
                pictures = pictures + skeleton.getDrawing(frame.shape).pictures.size();
        }
    }
    return 0;
}
