/*
 * Collects the plist and the texture of some atlases and joins them when the step is complete.
 * onFileReceived makes a texture at once but only stores a plist, because the two may arrive in
 * either order. finishLoad then looks up the texture for each plist and registers the frames.
 */
#include "game/assets/loading/atlas_preloaders.h"

#include "engine/data.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"

using engine::Dictionary;

namespace {

std::string textureName(const std::string& plistName, const Dictionary& plist) {
    const auto* const metadata = plist.find<Dictionary>("metadata");
    const auto* const name = metadata ? metadata->find<engine::String>("textureFileName") : nullptr;
    // The texture is looked up in the plist's folder under its name without the retina mark. A
    // plist that names no texture is looked up under its own name.
    return name ? Utils::getFolderName(plistName) + "/" + Utils::getNotRetinaName(name->text) : plistName;
}

}  // namespace

void AtlasPreloaderBase::addAtlas(const std::string& name) {
    // One atlas counts as two files: "static/data/atlas_gui" asks for a .plist and a .png.
    addFileName(name + ".plist");
    addFileName(name + ".png");
}

void AtlasPreloaderBase::onFileReceived(const std::string& name, engine::Data* data, bool retina) {
    if (name.find(".plist") == std::string::npos) {
        Image::createTexture(name, data, retina, true);
    } else {
        const auto read = data->takeContent<Dictionary>();
        // Content that was already parsed is taken over; otherwise the bytes are parsed here.
        plists.add(name, read ? read.get() : Utils::dictionaryWithData(data));
    }
    LoadItemInterface::onFileReceived(name, data, retina);
}

void AtlasPreloaderBase::finishLoad() {
    for (const std::string& name : plists.keys()) {
        auto* const plist = plists.find<Dictionary>(name);
        Image::addSpriteFramesFromDictionary(plist, Image::getTexture(textureName(name, *plist)));
    }
    // The frames are registered, so the dictionaries aren't needed any longer.
    plists.clear();
}

void GuiAtlasPreloader::initLoad() {
    addAtlas("static/data/atlas_gui");
    addAtlas("static/data/atlas_gui2");
}

void LoginAtlasPreloader::initLoad() { addAtlas("static/data/atlas_login"); }

LocaleAtlasPreloader::LocaleAtlasPreloader(const std::string& language)
    : AtlasPreloaderBase(core::services().translate("Зарождается жизнь")), language(language) {}

void LocaleAtlasPreloader::initLoad() { addAtlas("static/data/atlas_locale_" + language); }
