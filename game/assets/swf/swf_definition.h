#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/texture.h"
#include "swf/player.h"

class TSWFAnimation;

/// A movie with its textures. Hold it with an intrusive_ptr: the manager drops it once it is marked as
/// removed and nobody else does.
class TSWFDefinition : public engine::Object {
public:
    /// The worker reads it: wait until IsLoaded() or HasFailed() before you show it. The function hears of
    /// the end.
    TSWFDefinition(engine::Data* data, const std::string& name, std::function<void()> onRead);
    /// From a local file.
    explicit TSWFDefinition(const std::string& path);
    ~TSWFDefinition() override;

    swf::Player* GetPlayer() const { return player.get(); }
    /// Null while it is being read, and when the file isn't a movie.
    swf::Movie* GetMovie() const { return movie; }
    const std::string& GetFileName() const { return fileName; }

    /// Registers a user. Null without a movie.
    engine::intrusive_ptr<swf::Root> CreateAnimationInstance();
    /// Without users the definition is marked as removed. The root may be gone already.
    void RemoveAnimationInstance(swf::Root* root);

    // Questions about a movie that isn't shown. Names are those of the movie clip, of an object in it and of
    // an object in that one.
    void GetObjectsSet(const std::string& clip, std::set<std::string>* names);
    void GetSubObjectsSet(const std::string& clip, const std::string& object, std::set<std::string>* names);
    /// subObject may be empty. Null when the object doesn't begin with a bitmap.
    engine::Texture* GetFirstTextureForObject(const std::string& clip, const std::string& object,
                                              const std::string& subObject);
    /// In pixels.
    engine::Size GetSize(const std::string& clip, const std::string& object);
    /// In pixels, y down.
    engine::Point GetAbsoluteOriginForObject(const std::string& clip, const std::string& object,
                                             const std::string& subObject);

    /// Makes the textures at the first call. skipOdd: every second bitmap shows its predecessor; dubFirst:
    /// all show the first one.
    void PrepareTextures(bool skipOdd, bool dubFirst);
    bool IsPrepared() const { return movie && movie->isPrepared(); }
    bool IsLoaded() const { return movie != nullptr; }
    bool HasFailed() const { return isRead && !movie; }
    bool IsSkipOdd() const { return skipOdd; }

    void SetMarkAsRemoved(bool value) { removed = value; }
    bool IsMarkedAsRemoved() const { return removed; }

    /// Textures called after character ids get the exported names of their characters.
    void RenameTextureNamesAsLinkage();

private:
    class ReadTask;

    TSWFDefinition();
    /// Runs with a temporary animation in which the object is selected, if the movie has it.
    bool select(TSWFAnimation& animation, const std::string& clip, const std::string& object,
                const std::string& subObject = {});

    std::string fileName;
    engine::intrusive_ptr<swf::Player> player;
    /// Belongs to the player.
    swf::Movie* movie = nullptr;
    engine::intrusive_ptr<engine::Array> textures;
    std::set<swf::Root*> instances;
    bool isRead = false, removed = false, skipOdd = false;
};
