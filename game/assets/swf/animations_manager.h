#pragma once

#include <map>
#include <string>

#include "game/assets/swf/swf_definition.h"
#include "game/assets/swf/swf_render_handler.h"

/// All movies that the game has read, by name. A movie leaves when it is marked as removed and nobody holds
/// it.
class TAnimationsManager {
public:
    static TAnimationsManager* GetSharedInstance();
    /// Whoever holds a movie keeps it.
    static void ResetSharedInstance();

    /// From the cache, or else from a local file. Null when there is none or it isn't a movie.
    TSWFDefinition* AddDefinition(const std::string& name);
    /// From the cache, or else from these bytes, which the worker reads: it can be shown once IsLoaded(). One
    /// that has failed leaves the cache, and the next reading brings it anew.
    TSWFDefinition* AddDefinition(engine::Data* data, const std::string& name);
    TSWFDefinition* GetDefinitionByName(const std::string& name) const;

    void RemoveUnusedDefenitions();
    void RemoveDefinition(TSWFDefinition* definition);
    void Reset();

    SwfRenderHandler* GetRender() const { return render.get(); }

private:
    TAnimationsManager();
    TSWFDefinition* keep(const std::string& name, engine::intrusive_ptr<TSWFDefinition> definition);
    void dropFailed(const std::string& name);

    std::map<std::string, engine::intrusive_ptr<TSWFDefinition>> definitions;
    engine::intrusive_ptr<SwfRenderHandler> render;
};
