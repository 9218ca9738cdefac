/*
 * Loads one movie at a time: startLoad() takes the definition from the shared manager or asks for
 * the file, and update() polls the result each frame. It then prepares the textures and calls the
 * complete or failed function.
 */
#include "game/assets/swf/swf_loader.h"

#include "game/assets/swf/animations_manager.h"

void TSWFLoader::letGo() {
    if (definition) definition->SetMarkAsRemoved(true);
    definition = nullptr;
}

void TSWFLoader::reset() {
    letGo();
    file.forget();
    name.clear();
    onLoadComplete.clear();
    onLoadFailed.clear();
}

void TSWFLoader::fail() {
    // Cleared so that the failure is reported once, and the name so that startLoad() doesn't turn
    // the same movie away.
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
    file.forget();
    name = wanted;
    isComplete = hasFailed = false;
    definition = TAnimationsManager::GetSharedInstance()->GetDefinitionByName(name);
    if (definition) return true;
    file.ask(name, [this, wanted](engine::Data* data, bool) {
        // fail() may have cleared the name before the data came.
        name = wanted;
        hasFailed = !data;
        if (data) definition = TAnimationsManager::GetSharedInstance()->AddDefinition(data, name);
    });
    return true;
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
