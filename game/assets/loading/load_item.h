#pragma once

#include <set>
#include <string>

namespace engine {
class Data;
}

/// One step of a loading queue: names the files that it needs, gets them one by one and works with them.
class LoadItemInterface {
public:
    /// canSkip: the files are asked for in batches, and the player may go on without the rest.
    LoadItemInterface(const std::string& caption, bool canSkip) : caption(caption), canSkip(canSkip) {}
    LoadItemInterface(const LoadItemInterface&) = delete;
    LoadItemInterface& operator=(const LoadItemInterface&) = delete;
    virtual ~LoadItemInterface() = default;

    /// Adds the names. Called again when the player retries a step that failed. A step without names is
    /// dropped.
    virtual void initLoad() {}
    /// Every file has come or failed.
    virtual void finishLoad() {}
    virtual unsigned getLoadPercent() const;
    virtual std::string getLoadText() const { return caption; }
    /// Whoever overrides these passes on to the base, which counts the file.
    virtual void onFileReceived(const std::string& name, engine::Data* data, bool retina);
    virtual void onFileError(const std::string& name);
    /// Asked when all files have answered: whether the game can't go on without something that didn't come.
    virtual bool hasFailed() const { return false; }

    /// Answers how many there are now.
    unsigned addFileName(const std::string& name);
    /// The files directly in a folder of the package. Their twins at double size come in their place.
    void addFileNamesFromDirectory(const std::string& folder);

    /// Whether the file is still awaited.
    bool inFileNames(const std::string& name) const { return fileNames.contains(name); }
    const std::set<std::string>& getFileNames() const { return fileNames; }
    bool getIsAllFilesReceived() const { return received == total || skipped; }
    unsigned getTotalFilesCount() const { return total; }
    unsigned getReceivedFileCount() const { return received; }
    bool getCanSkip() const { return canSkip; }
    void skip() { skipped = true; }
    /// Forgets the files, for another try.
    void clear();

private:
    void countFile(const std::string& name);

    std::set<std::string> fileNames;
    std::string caption;
    bool canSkip;
    bool skipped = false;
    unsigned received = 0, total = 0;
};
