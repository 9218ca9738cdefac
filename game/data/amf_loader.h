#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace core {
class Amf;
}
class Tables;

namespace engine {
class Data;
}

/// Brings files to the loader. Each answer comes later, through onFileReceived or onFileError.
class TableFiles {
public:
    virtual ~TableFiles() = default;
    virtual void readFile(const std::string& name) = 0;
    /// The stored copy is damaged; the next reading has to ask the server.
    virtual void removeCached(const std::string& name) = 0;
};

/// The last step of a login: fetches the static tables and installs each as it arrives. A table that doesn't
/// come or can't be read is asked for again, and in the end stays as it was.
class AmfLoader {
public:
    static constexpr const char* Caption = "Мир обновляется";

    /// What the session's configuration calls the file of a table.
    static std::string fileName(const core::Amf& config, const std::string& table);

    AmfLoader(Tables& tables, const core::Amf& config, TableFiles& files);

    /// Asks for every table; later for those that are still missing.
    void initLoad();
    void onFileReceived(const std::string& name, engine::Data* data);
    void onFileError(const std::string& name);

    size_t getTotalFilesCount() const { return expected.size(); }
    size_t getReceivedFileCount() const;
    /// Whether each table has come or was given up.
    bool getIsAllFilesReceived() const { return getReceivedFileCount() == getTotalFilesCount(); }
    /// What is needed for any game and never came. As long as there is something, the game must not start.
    std::vector<std::string> getMissingTables() const;

    /// Hears of each table that was installed, and which file it came from.
    std::function<void(const std::string& table, const std::string& file)> onInstalled;

private:
    enum class State { Awaited, Installed, GivenUp };
    struct Expected {
        std::string table;
        State state = State::Awaited;
        int failures = 0;
    };
    void fail(const std::string& name, Expected& file, const std::string& fault);

    Tables& tables;
    TableFiles& files;
    std::map<std::string, Expected> expected;  // by file name
};
