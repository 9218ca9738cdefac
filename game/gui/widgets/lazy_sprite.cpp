#include "game/gui/widgets/lazy_sprite.h"

#include "engine/data.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"

GUILazySprite* GUILazySprite::lazySprite(const std::string& path, bool retina) {
    return engine::create<GUILazySprite>(path, retina);
}

GUILazySprite::GUILazySprite(const std::string& path, bool retina) { loadImage(path, retina); }

void GUILazySprite::loadImage(const std::string& newPath, bool retina) {
    path = newPath;
    isRetinaFile = retina;
    if (setSprite(path, true)) return;
    Model::sharedInstance()->addEventListener(EvtResourceLoaded, weakFromThis());
    ResourceManager::sharedInstance()->readFile(path);
}

void GUILazySprite::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt != EvtResourceLoaded || eventParam<std::string>(params, "url") != path) return;
    Model::sharedInstance()->removeEventListener(EvtResourceLoaded, weakFromThis());
    if (eventParam<bool>(params, "success")) {
        // The package may have answered with the picture's retina twin.
        const bool retina = isRetinaFile || eventParam<bool>(params, "retina");
        const auto& data = eventParam<boost::intrusive_ptr<engine::Data>>(params, "data");
        if (!Image::createTexture(path, data.get(), retina, false)) {
            ResourceManager::sharedInstance()->removeDamagedFile(path);
        }
    }
    setSprite(path);
}
