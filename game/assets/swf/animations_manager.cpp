/*
 * Keeps one movie definition for each name and connects the swf library to the engine's files, log
 * and rendering. A definition comes either from a package file, which must have loaded before it
 * is kept, or from bytes, which are kept at once and dropped later if reading them fails. The map
 * owns a reference to each, and callers get plain pointers.
 */
#include "game/assets/swf/animations_manager.h"

#include <memory>

#include "engine/log.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/image.h"

namespace {

std::unique_ptr<TAnimationsManager> instance;

void report(const std::string& message, bool isError) {
    if (isError || swf::verboseParse()) engine::log("%s", message.c_str());
}

}  // namespace

TAnimationsManager* TAnimationsManager::GetSharedInstance() {
    if (!instance) instance.reset(new TAnimationsManager);
    return instance.get();
}

void TAnimationsManager::ResetSharedInstance() { instance = nullptr; }

TAnimationsManager::TAnimationsManager() : render(engine::adopt(new SwfRenderHandler)) {
    swf::setFileOpener(engine::Data::fromFile);
    swf::setLog(report);
    swf::setRenderHandler(render);
}

TSWFDefinition* TAnimationsManager::AddDefinition(const std::string& name) {
    if (TSWFDefinition* known = GetDefinitionByName(name)) return known;
    const std::string path = ResourceManager::sharedInstance()->getLocalPath(name);
    if (path.empty()) return nullptr;
    auto definition = engine::adopt(new TSWFDefinition(path));
    // A definition that didn't load is released here, so the next call tries the file again.
    return definition->IsLoaded() ? keep(name, std::move(definition)) : nullptr;
}

TSWFDefinition* TAnimationsManager::AddDefinition(engine::Data* data, const std::string& name) {
    if (TSWFDefinition* known = GetDefinitionByName(name)) return known;
    // Takes the name and not this, because the manager may be gone or replaced when the reading
    // ends.
    const auto onRead = [name] {
        if (instance) instance->dropFailed(name);
    };
    return keep(name, engine::adopt(new TSWFDefinition(data, name, onRead)));
}

void TAnimationsManager::dropFailed(const std::string& name) {
    const auto found = definitions.find(name);
    // The name may have been removed or given to another definition meanwhile, so only one that
    // has failed is dropped.
    if (found == definitions.end() || !found->second->HasFailed()) return;
    definitions.erase(found);
    // Also discards the stored copy; otherwise the next reading would bring the same bytes.
    ResourceManager::sharedInstance()->removeDamagedFile(name);
}

TSWFDefinition* TAnimationsManager::keep(const std::string& name,
                                         engine::intrusive_ptr<TSWFDefinition> definition) {
    return definitions.emplace(name, std::move(definition)).first->second.get();
}

TSWFDefinition* TAnimationsManager::GetDefinitionByName(const std::string& name) const {
    const auto it = definitions.find(name);
    return it == definitions.end() ? nullptr : it->second.get();
}

void TAnimationsManager::RemoveUnusedDefenitions() {
    std::erase_if(definitions, [](const auto& entry) {
        // One reference is the map's own, so nobody else uses the definition.
        return entry.second->IsMarkedAsRemoved() && entry.second->references() == 1;
    });
}

void TAnimationsManager::RemoveDefinition(TSWFDefinition* definition) {
    std::erase_if(definitions, [&](const auto& entry) { return entry.second == definition; });
}

void TAnimationsManager::Reset() {
    // Goes first, so that textures held only by definitions are already unused below.
    definitions.clear();
    Image::removeUnusedTextures();
}
