#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/clock.h"
#include "game/assets/resources/operation_delegates.h"
#include "game/assets/resources/uri.h"

class Executor;

namespace engine {
class Data;
}
namespace Engine::Resources::FileCache {
class Cache;
}

/// A download that somebody waits for.
struct AwaitedFile {
    std::optional<engine::Clock::time_point> nextTry;  // since it has failed
    std::chrono::seconds pause{1};                     // before the next one
};

/// Brings files by name, whether they lie in the package, in the cache of earlier downloads or on the server:
///
///     Model::sharedInstance()->addEventListener(EvtResourceLoaded, weakFromThis());
///     ResourceManager::sharedInstance()->readFile(name);
///     ...
///     void onEvent(Evt, EventDispatcher&, const EventParams& params) override {
///         if (eventParam<std::string>(params, "url") != name) return;  // someone else's file
///         if (!eventParam<bool>(params, "success")) return showNothing();
///         show(eventParam<boost::intrusive_ptr<engine::Data>>(params, "data"));
///     }
///
/// Every file is answered, also one that can't be had. Who asks twice hears twice.
class ResourceManager : public AsyncOperationsDelegate {
public:
    static ResourceManager* sharedInstance();
    static void resetSharedInstance();
    ~ResourceManager() override;

    /// Once in each frame.
    void update(float dt);

    /// No file is under way.
    bool isIdle() const;

    /// An empty name is ignored.
    void readFile(const std::string& name);
    /// Reads it, and as long as anybody holds the answer tries a failed download again, after growing pauses.
    std::shared_ptr<AwaitedFile> awaitFile(const std::string& name);
    /// Where a package file lies; empty when there is none.
    std::string getLocalPath(const std::string& name);

    /// The player has left, and nobody waits for files any more. Downloads under way are answered as failed.
    void reset();
    /// The network client was replaced, and the downloads under way went with it: they start again.
    void restartDownloads();

    // The cache of downloads.
    /// In this version, from any server.
    bool getIsFileExistInFileCache(const std::string& name);
    /// The copy of a file, whatever its version; empty when there is none.
    URI getLocalUriInFileCache(const URI& uri);
    /// This version is outdated.
    void removeFileFromFileCache(const URI& uri);
    /// What came can't be read: the next reading asks the server again.
    void removeDamagedFile(const std::string& name);
    /// Frees the room on the device; what is needed again is asked of the server.
    void removeAllDownloadedResources();
    /// False when there was nothing to save, or it couldn't be saved.
    bool saveFileCacheIfChanged();

    // What the next start shows before anyone has logged in.
    /// Where the texts in a language lie, as a path on the device.
    std::string getSavedTranslationPath(const std::string& language);
    /// name: what the server calls the file.
    void saveTranslationPath(const std::string& language, const std::string& name);
    std::vector<std::string> getSavedIntroVideoPaths();

    void onReadOperationFinished(ReadOperation* operation) override;
    void onWriteOperationFinished(WriteOperation* operation) override;
    void onNetworkOperationFinished(NetworkOperation* operation) override;

private:
    ResourceManager();

    void readFromPackage(const URI& uri);
    void readFromServer(const URI& uri);
    void read(const URI& file, const URI& asked, bool retina = false, engine::Data* data = nullptr);
    void download(const URI& uri);
    void planNextTry(const std::string& name);
    void tryAgain();
    void announce(const URI& uri, engine::Data* data, bool retina);
    void deleteCopy(const std::string& localCopyName);
    std::string pathOfCopy(const std::string& name);

    static std::unique_ptr<ResourceManager>& sharedInstanceScopedPtr();

    std::unique_ptr<Engine::Resources::FileCache::Cache> cache;
    std::unordered_multiset<std::string> reading;
    std::unordered_map<std::string, std::weak_ptr<AwaitedFile>> awaited;
    /// The newest write of each copy. One that was replaced or removed meanwhile isn't recorded.
    std::unordered_map<std::string, const WriteOperation*> writing;
    std::unique_ptr<Executor> executor;
};
