/*
 * Brings files by name from the package, from stored copies of earlier downloads or from the
 * server, and answers each request with an EvtResourceLoaded event. Work is pushed to the executor
 * as operations, and their results come back through the on...Finished methods. A download goes
 * two ways at once: its bytes pass through a read, which makes the content and leads to the
 * answer, and through a write, after which the cache records the copy. The maps reading, awaited
 * and writing remember what is under way between these steps, so a change to one step has to keep
 * them in balance.
 */
#include "game/assets/resources/resource_manager.h"

#include <algorithm>
#include <boost/smart_ptr/make_shared.hpp>
#include <utility>

#include "engine/files.h"
#include "engine/log.h"
#include "game/assets/resources/executor.h"
#include "game/core/amf.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/utils.h"

using namespace Engine::Resources::FileCache;

namespace {

// The pauses after repeated failures are 1, 2, 4, 8, 16 and 32 seconds, then 60, because 64 is cut
// down to this.
constexpr std::chrono::seconds LongestPause(60);

const char DefaultIntroVideo[] = "static/precache/shared/data/introVideos_video/intro3.mp4?ux=1364292764.mp4";

std::string defaultTranslation(const std::string& language) {
    if (language == "ru") return "static/precache/shared/mob/ru/translation.amf?ux=1362227929";
    if (language == "de") return "static/precache/shared/mob/de/translation.amf?ux=1365421668";
    return "static/precache/shared/mob/en/translation.amf?ux=1365421668";
}

std::string translationsPath() { return engine::Files::writablePath() + "cache/translations.amf"; }
std::string introVideosPath() { return engine::Files::writablePath() + "cache/intro_videos.amf"; }

}  // namespace

// Created after everything that its worker uses, so that it ends before.
std::unique_ptr<ResourceManager>& ResourceManager::sharedInstanceScopedPtr() {
    static std::unique_ptr<ResourceManager> pointer;
    return pointer;
}

ResourceManager* ResourceManager::sharedInstance() {
    auto& instance = sharedInstanceScopedPtr();
    if (!instance) instance.reset(new ResourceManager);
    return instance.get();
}

void ResourceManager::resetSharedInstance() { sharedInstanceScopedPtr().reset(); }

ResourceManager::ResourceManager()
    : cache(std::make_unique<Cache>()), executor(std::make_unique<Executor>()) {}

ResourceManager::~ResourceManager() = default;

// Called once in a frame; without it no failed download is tried again.
void ResourceManager::update(float) {
    executor->update();
    tryAgain();
}

bool ResourceManager::isIdle() const { return executor->isIdle(); }

// Reading

void ResourceManager::readFile(const std::string& name) {
    if (name.empty()) return;
    const URI uri(name);
    // The domain decides, and it follows from the name: one that begins with "static" is read from
    // the package.
    uri.isLocal() ? readFromPackage(uri) : readFromServer(uri);
}

std::shared_ptr<AwaitedFile> ResourceManager::awaitFile(const std::string& name) {
    // The map holds the entry only weakly, so the callers decide how long the retries go on. A
    // second caller for the same name shares the entry and its pause, but still starts a reading
    // of its own.
    std::weak_ptr<AwaitedFile>& known = awaited[name];
    auto file = known.lock();
    if (!file) known = file = std::make_shared<AwaitedFile>();
    readFile(name);
    return file;
}

void ResourceManager::planNextTry(const std::string& name) {
    const auto found = awaited.find(name);
    const auto file = found == awaited.end() ? nullptr : found->second.lock();
    // Names that nobody awaits get no retry. If two downloads of one file fail, the second failure
    // changes nothing, so the pause is doubled once and not twice.
    if (!file || file->nextTry) return;
    file->nextTry = engine::Clock::now() + file->pause;
    file->pause = std::min(2 * file->pause, LongestPause);
}

void ResourceManager::tryAgain() {
    // Expired entries have to go first: the loop below uses the locked pointer without asking
    // whether it is null.
    std::erase_if(awaited, [](const auto& entry) { return entry.second.expired(); });
    std::vector<std::string> due;
    for (const auto& [name, entry] : awaited) {
        const auto file = entry.lock();
        if (!file->nextTry || engine::Clock::now() < *file->nextTry) continue;
        // Cleared so that one failure leads to one new try. If that fails too, planNextTry() sets
        // the time again.
        file->nextTry.reset();
        due.push_back(name);
    }
    // The readings start after the loop, so awaited isn't being walked through while they run.
    for (const std::string& name : due) readFile(name);
}

void ResourceManager::readFromPackage(const URI& uri) {
    const URI twin = uri.retinaVerison();
    const bool retina = Image::m_retina && twin.doesExist();
    // The twin is what gets read, but the answer carries the name that was asked for, so listeners
    // needn't know about twins.
    read(retina ? twin : uri, uri, retina);
}

void ResourceManager::readFromServer(const URI& uri) {
    // An empty copy name means that the file name is refused. The request is answered as failed at
    // once, and no retry is planned.
    if (getLocalCopyName(uri).empty()) {
        engine::androidLog(engine::LogError, "Vesko", "Refused the file name %s", uri.fullUrl().c_str());
        return announce(uri, nullptr, false);
    }
    const auto answer = cache->request(uri);
    if (const auto* found = std::get_if<RecordWasFound>(&answer)) {
        // The copy's name already is its whole path below the writable folder, so the version
        // stays empty; otherwise fullPath() would append it.
        read(URI(found->localCopyName, {}, URI::localDomainWritable()), uri);
    } else {
        download(uri);
    }
    // Whichever answer came, it can name a copy that is no longer wanted. Its deletion is pushed
    // after the reading or the download.
    const auto outdated = std::visit([](const auto& result) { return result.cached; }, answer);
    if (outdated) deleteCopy(outdated->localCopyName);
}

// With data given, the operation doesn't touch the file and only makes the content. Without it,
// the worker reads the file first.
void ResourceManager::read(const URI& file, const URI& asked, bool retina, engine::Data* data) {
    const auto operation = boost::make_shared<ReadOperation>(file, asked, this, retina);
    operation->setData(data);
    // Has to be asked before the insert below, or each read would find itself and none would make
    // the content.
    if (reading.contains(asked.fullUrl())) operation->leaveContent();
    // A multiset, because two reads of one address need two entries: each takes one away when it
    // finishes.
    reading.insert(asked.fullUrl());
    executor->pushIOOperation(operation);
}

void ResourceManager::download(const URI& uri) {
    executor->pushNetworkOperation(boost::make_shared<NetworkOperation>(uri, this));
}

std::string ResourceManager::getLocalPath(const std::string& name) {
    return Utils::isFileExists(name) ? engine::Files::fullPath(name) : "";
}

// Dropped reads will never take their entries away, so reading is emptied here; a leftover would
// make later reads of that address leave out the content. The writing map stays, since a write
// needs its entry to be recorded.
void ResourceManager::reset() {
    executor->reset();
    reading.clear();
}

void ResourceManager::restartDownloads() { executor->restartDownloads(); }

// Results

void ResourceManager::announce(const URI& uri, engine::Data* data, bool retina) {
    // A failed answer has no "data" at all, so listeners must look at "success" first. The url
    // comes without the server's domain, to match the name that was asked for.
    EventParams params{{"url", uri.url()}, {"success", data != nullptr}, {"retina", retina}};
    if (data) params["data"] = boost::intrusive_ptr<engine::Data>(data);
    Model::sharedInstance()->scheduleEvent(EvtResourceLoaded, params);
}

void ResourceManager::onReadOperationFinished(ReadOperation* operation) {
    const URI& file = operation->getFile();
    // Removes a single entry, not all with this address. There may be none, because reset()
    // empties the set.
    if (const auto own = reading.find(operation->getAsked().fullUrl()); own != reading.end())
        reading.erase(own);
    // A stored copy that can't be read is forgotten and downloaded instead. Nothing is announced
    // yet: the download will bring the answer. A missing package file has no such second source
    // and is announced as failed.
    if (!operation->getData() && file.getDomain() == URI::localDomainWritable()) {
        cache->removeCopy(file.getFilename());
        return download(operation->getAsked());
    }
    announce(operation->getAsked(), operation->getData(), operation->isRetina());
}

void ResourceManager::onNetworkOperationFinished(NetworkOperation* operation) {
    const URI& uri = operation->uri();
    if (!operation->data()) {
        planNextTry(uri.url());
        return announce(uri, nullptr, false);
    }
    // Pushed before the write, so whoever waits for the file needn't wait until it is stored.
    read(uri, uri, false, operation->data());

    const Record record{uri.getDomain(), uri.getFilename(), uri.getVersion(), getLocalCopyName(uri)};
    const auto write = boost::make_shared<WriteOperation>(record, operation->data(), this);
    // The pointer only serves to recognise the write later and is never followed. A newer write of
    // the same copy takes the place of the older.
    writing[record.localCopyName] = write.get();
    executor->pushIOOperation(write);
}

void ResourceManager::onWriteOperationFinished(WriteOperation* operation) {
    const Record& record = operation->getRecord();
    // Also if the file was asked for twice at once: both downloads may be in use.
    if (operation->isSuccess())
        *operation->getData()->file().path = engine::Files::writablePath() + record.localCopyName;
    const auto newest = writing.find(record.localCopyName);
    // If writes A and B of one copy are pushed in turn, the map holds B: A ends here and leaves
    // the entry alone, and B is recorded. After a removal there is no entry, and neither is.
    if (newest == writing.end() || newest->second != operation) return;
    writing.erase(newest);
    if (!operation->isSuccess()) return;
    if (const auto outdated = cache->addRecord(record)) deleteCopy(outdated->localCopyName);
}

// The cache

bool ResourceManager::getIsFileExistInFileCache(const std::string& name) {
    return cache->hasLocal(URI(name));
}
URI ResourceManager::getLocalUriInFileCache(const URI& uri) { return cache->getLocalUri(uri); }
bool ResourceManager::saveFileCacheIfChanged() { return cache->saveIfChanged(); }

// Goes through the executor like the reads and writes, so that the file isn't taken from under
// those pushed before.
void ResourceManager::deleteCopy(const std::string& localCopyName) {
    executor->pushIOOperation(boost::make_shared<DeleteOperation>(localCopyName));
}

void ResourceManager::removeFileFromFileCache(const URI& uri) {
    if (const auto outdated = cache->removeCached(uri)) deleteCopy(outdated->localCopyName);
}

void ResourceManager::removeDamagedFile(const std::string& name) {
    const URI uri(name);
    // A write still under way loses its entry, so the damaged bytes aren't recorded when it
    // finishes.
    writing.erase(getLocalCopyName(uri));
    const URI copy = cache->getLocalUri(uri);
    // The cache doesn't know a copy whose write hasn't finished. Its name is then worked out as it
    // was for the download, so that the file is deleted all the same.
    const std::string localCopyName = copy.isEmpty() ? getLocalCopyName(uri) : copy.getFilename();
    if (localCopyName.empty()) return;
    cache->removeCopy(localCopyName);
    deleteCopy(localCopyName);
}

void ResourceManager::removeAllDownloadedResources() {
    // Emptying the map keeps the writes under way from being recorded, and the deletions pushed
    // here remove what they store.
    for (const auto& [copy, write] : std::exchange(writing, {})) deleteCopy(copy);
    for (const std::string& copy : cache->removeDownloads()) deleteCopy(copy);
    Image::removeUnusedTextures();
}

std::string ResourceManager::pathOfCopy(const std::string& name) {
    return cache->getPathByFilenameAndVersion(URI::extractFilename(name), URI::extractVersion(name));
}

// What the next start shows

std::string ResourceManager::getSavedTranslationPath(const std::string& language) {
    core::Amf saved;
    saved.load(translationsPath());
    // What is saved is the server's name, not a path. The copy is looked up each time, because it
    // may have been removed since; then the package's own translation serves.
    const std::string path = pathOfCopy(saved[language]);
    return path.empty() ? engine::Files::fullPath(defaultTranslation(language)) : path;
}

void ResourceManager::saveTranslationPath(const std::string& language, const std::string& name) {
    core::Amf saved;
    saved.load(translationsPath());
    const std::string known = saved[language];
    // Versions are compared as text: a saved "ux=1365421668" stays when "ux=1362227929" comes,
    // since 5 is greater than 2 at the fourth digit. An equal version isn't written again.
    if (!known.empty() && URI::extractVersion(known) >= URI::extractVersion(name)) return;
    saved[language] = name;
    saved.save(translationsPath());
}

std::vector<std::string> ResourceManager::getSavedIntroVideoPaths() {
    core::Amf saved;
    saved.load(introVideosPath());
    std::vector<std::string> paths;
    for (int i = 0; i < saved.size(); ++i) {
        // Videos without a stored copy are left out, and the rest keep their order. The default
        // steps in only if none is left, so the result is never empty.
        if (const std::string path = pathOfCopy(saved[i]); !path.empty()) paths.push_back(path);
    }
    if (paths.empty()) paths.push_back(engine::Files::fullPath(DefaultIntroVideo));
    return paths;
}
