/*
 * Reads a movie into a player of its own, at once from a path or through a task on the worker, and
 * keeps track of the roots that show it. When the last registered root goes, the definition is
 * marked as removed; a new one clears the mark. Questions about clips and objects are answered by
 * a temporary TSWFAnimation that selects the names and is then asked, so they don't count as use.
 */
#include "game/assets/swf/swf_definition.h"

#include <memory>

#include "game/assets/swf/swf_animation.h"
#include "game/assets/swf/swf_bitmap.h"
#include "game/core/background_tasks.h"
#include "game/core/image.h"

TSWFDefinition::TSWFDefinition()
    : player(engine::adopt(new swf::Player)), textures(engine::adopt(new engine::Array)) {
    player->forceRealtime(true);
}

/// Pictures take most of the time: the ground of an area has some megabytes.
class TSWFDefinition::ReadTask : public BackgroundTasks::RunnableTask {
public:
    ReadTask(TSWFDefinition* definition, engine::Data* data, std::function<void()> onRead)
        : definition(definition), data(data), onRead(std::move(onRead)) {}

    // Fills only the task's own field. The definition's state changes in onTaskDone.
    void run() override { movie = swf::readMovie(*data, definition->fileName); }
    void onTaskDone() override {
        // The task owns itself and is deleted on leaving this method. Until then it holds the
        // definition, so onRead may drop other references to it.
        const std::unique_ptr<ReadTask> self(this);
        // Must come before the move below, which empties movie.
        if (movie) MovieBitmap::comeFrom(*data, *movie);
        definition->movie = definition->player->addMovie(std::move(movie));
        // Set before onRead, so that the function already finds IsLoaded() or HasFailed() settled.
        definition->isRead = true;
        onRead();
    }

private:
    const engine::intrusive_ptr<TSWFDefinition> definition;
    const engine::intrusive_ptr<engine::Data> data;
    const std::function<void()> onRead;
    engine::intrusive_ptr<swf::Movie> movie;
};

TSWFDefinition::TSWFDefinition(engine::Data* data, const std::string& name, std::function<void()> onRead)
    : TSWFDefinition() {
    // Set before the task is added, since the worker reads it.
    fileName = name;
    BackgroundTasks::sharedInstance()->addTask(new ReadTask(this, data, std::move(onRead)));
}

TSWFDefinition::TSWFDefinition(const std::string& path) : TSWFDefinition() {
    fileName = path;
    const auto file = engine::adopt(engine::Data::fromFile(path));
    if (file) movie = player->createMovie(file.get(), path);
    if (movie) MovieBitmap::comeFrom(*file, *movie);
    // Set for a missing file too, so that HasFailed() reports it.
    isRead = true;
}

TSWFDefinition::~TSWFDefinition() {
    // Members would otherwise go only after this body. The player and the array let go of their
    // textures first, so that the call below can find them unused.
    player = nullptr;
    textures = nullptr;
    Image::removeUnusedTextures();
}

engine::intrusive_ptr<swf::Root> TSWFDefinition::CreateAnimationInstance() {
    auto root = movie ? movie->createRoot() : nullptr;
    if (!root) return nullptr;
    removed = false;
    // The set holds plain pointers and doesn't keep a root alive; whoever gets the root must
    // report its end through RemoveAnimationInstance.
    instances.insert(root.get());
    return root;
}

void TSWFDefinition::RemoveAnimationInstance(swf::Root* root) {
    // An unknown root, or one removed before, changes nothing.
    if (instances.erase(root) == 0) return;
    if (instances.empty()) {
        removed = true;
    } else if (!player->root() || player->root() == root) {
        // The player's root was this one or is gone already, so any of the remaining roots takes
        // its place.
        player->setRoot(*instances.begin());
    }
}

bool TSWFDefinition::select(TSWFAnimation& animation, const std::string& clip, const std::string& object,
                            const std::string& subObject) {
    // Stops at the first name that isn't found. An empty subObject leaves the object itself
    // selected.
    return animation.SetMovieClip(clip, false) && animation.SetObject(object) &&
           (subObject.empty() || animation.SetSubObject(subObject));
}

void TSWFDefinition::GetObjectsSet(const std::string& clip, std::set<std::string>* names) {
    TSWFAnimation(this, true).GetObjectsSet(clip, names);
}

void TSWFDefinition::GetSubObjectsSet(const std::string& clip, const std::string& object,
                                      std::set<std::string>* names) {
    TSWFAnimation animation(this, true);
    if (select(animation, clip, object)) animation.GetSubObjectsSet(names);
}

engine::Texture* TSWFDefinition::GetFirstTextureForObject(const std::string& clip, const std::string& object,
                                                          const std::string& subObject) {
    TSWFAnimation animation(this, true);
    return select(animation, clip, object, subObject) ? animation.GetFirstTextureForObject() : nullptr;
}

engine::Size TSWFDefinition::GetSize(const std::string& clip, const std::string& object) {
    TSWFAnimation animation(this, true);
    engine::Size size;
    if (select(animation, clip, object)) animation.GetSize(size);
    return size;
}

engine::Point TSWFDefinition::GetAbsoluteOriginForObject(const std::string& clip, const std::string& object,
                                                         const std::string& subObject) {
    TSWFAnimation animation(this, true);
    // The result isn't needed. If only the sub object is missing, the answer is the place of the
    // object; if it is found, the answer is its place within the object, not within the clip.
    select(animation, clip, object, subObject);
    return animation.GetAbsoluteOrigin();
}

void TSWFDefinition::PrepareTextures(bool odd, bool dubFirst) {
    if (!movie) return;
    movie->PrepareTextures(textures.get(), odd, dubFirst);
    // Clips and objects take this over when they are selected, so a change doesn't reach those
    // selected before.
    skipOdd = odd;
}

void TSWFDefinition::RenameTextureNamesAsLinkage() {
    if (!movie) return;
    for (const auto& [name, id] : movie->exports()) {
        const std::string current = movie->textureName(id);
        // Keeps everything up to the last underscore: "tiles_12" exported as "tree" becomes
        // "tiles_tree". Without an underscore, rfind gives npos, npos + 1 is 0, and the whole name
        // is replaced.
        const std::string renamed = current.substr(0, current.rfind('_') + 1) + name;
        Image::renameTexture(current, renamed);
    }
}
