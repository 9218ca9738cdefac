#include "game/gui/widgets/lazy_sprite.h"

#include "engine/data.h"
#include "game/core/image.h"
#include "game/core/model.h"

namespace {

/// Pictures of the package; those of the server come with the resource manager.
void readFile(const std::string& name) {
    if (name.empty()) return;
    const auto data = engine::adopt(engine::Data::fromFile(name));
    EventParams params{{"url", name}, {"success", data != nullptr}, {"retina", false}};
    if (data) params["data"] = data;
    Model::sharedInstance()->scheduleEvent(EvtResourceLoaded, params);
}

}  // namespace

GUILazySprite* GUILazySprite::lazySprite(const std::string& path, bool retina) {
    return engine::create<GUILazySprite>(path, retina);
}

GUILazySprite::GUILazySprite(const std::string& path, bool retina) { loadImage(path, retina); }

void GUILazySprite::loadImage(const std::string& newPath, bool retina) {
    path = newPath;
    isRetinaFile = retina;
    if (setSprite(path, true)) return;
    Model::sharedInstance()->addEventListener(EvtResourceLoaded, weakFromThis());
    readFile(path);
}

void GUILazySprite::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt != EvtResourceLoaded || eventParam<std::string>(params, "url") != path) return;
    Model::sharedInstance()->removeEventListener(EvtResourceLoaded, weakFromThis());
    if (eventParam<bool>(params, "success")) {
        // The package may have answered with the picture's retina twin.
        const bool retina = isRetinaFile || eventParam<bool>(params, "retina");
        const auto& data = eventParam<boost::intrusive_ptr<engine::Data>>(params, "data");
        Image::createTexture(path, data.get(), retina, false);
    }
    setSprite(path);
}
