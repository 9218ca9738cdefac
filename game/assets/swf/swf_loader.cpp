#include "game/assets/swf/swf_loader.h"

#include "game/assets/resources/resource_manager.h"
#include "game/assets/swf/animations_manager.h"
#include "game/core/events.h"
#include "game/core/model.h"

TSWFLoader::TSWFLoader() { Model::sharedInstance()->addEventListener(EvtResourceLoaded, weakFromThis()); }

TSWFLoader::~TSWFLoader() {
    reset();
    Model::sharedInstance()->removeEventListener(EvtResourceLoaded, weakFromThis());
}

void TSWFLoader::letGo() {
    if (definition) definition->SetMarkAsRemoved(true);
    definition = nullptr;
}

void TSWFLoader::reset() {
    letGo();
    name.clear();
    onLoadComplete.clear();
    onLoadFailed.clear();
}

void TSWFLoader::fail() {
    hasFailed = false;
    definition = nullptr;
    name.clear();
    const auto function = onLoadFailed;
    if (function) function();
}

bool TSWFLoader::startLoad(const std::string& wanted) {
    if (wanted == name) {
        if (definition) definition->SetMarkAsRemoved(false);
        return false;
    }
    letGo();
    name = wanted;
    isComplete = hasFailed = false;
    definition = TAnimationsManager::GetSharedInstance()->GetDefinitionByName(name);
    if (!definition) ResourceManager::sharedInstance()->readFile(name);
    return true;
}

void TSWFLoader::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt != EvtResourceLoaded) return;
    const bool success = eventParam<bool>(params, "success");
    if (eventParam<std::string>(params, "url") != name || definition) return;

    if (success) {
        const auto& data = eventParam<engine::intrusive_ptr<engine::Data>>(params, "data");
        definition = TAnimationsManager::GetSharedInstance()->AddDefinition(data.get(), name);
    }
    hasFailed = !success;
}

void TSWFLoader::update() {
    if (hasFailed || (definition && definition->HasFailed())) return fail();
    if (!definition || !definition->IsLoaded() || isComplete) return;
    isComplete = true;
    // Another user of the movie may have prepared it already.
    definition->PrepareTextures(false, false);
    const auto function = onLoadComplete;  // it may set another one
    if (function) function();
}
