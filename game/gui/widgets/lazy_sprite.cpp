#include "game/gui/widgets/lazy_sprite.h"

#include "engine/data.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/image.h"

GUILazySprite* GUILazySprite::lazySprite(const std::string& path, bool retina) {
    return createStill<GUILazySprite>(path, retina);
}

GUILazySprite::GUILazySprite(const std::string& path, bool retina) { loadImage(path, retina); }

void GUILazySprite::loadImage(const std::string& newPath, bool retina) {
    path = newPath;
    isRetinaFile = retina;
    file.forget();
    if (setSprite(path, true)) return;
    file.ask(path, [this](engine::Data* data, bool isRetinaTwin) {
        // The package may have answered with the picture's retina twin.
        if (data && !Image::createTexture(path, data, isRetinaFile || isRetinaTwin, false))
            ResourceManager::sharedInstance()->removeDamagedFile(path);
        setSprite(path);
    });
}
