#pragma once

#include <string>

#include "engine/data.h"
#include "game/assets/resources/file_cache.h"
#include "game/assets/resources/operation_delegates.h"
#include "game/assets/resources/uri.h"

/// A job on a file that no frame waits for.
class Operation {
public:
    virtual ~Operation() = default;
    /// The work itself, on the worker's thread.
    virtual void execute() = 0;
    /// Reports the result, on the frame thread.
    virtual void notify() = 0;
    /// Whether the work counts even if nobody waits for it any more.
    virtual bool changesFiles() const { return true; }
};

/// Reads a whole file of the package or a stored copy, and what it says.
class ReadOperation : public Operation {
public:
    /// file: what is read for the asked address; retina: it is that file's twin at double size.
    ReadOperation(const URI& file, const URI& asked, ReadOperationDelegate* delegate, bool retina)
        : file(file), asked(asked), delegate(delegate), retina(retina) {}

    /// Its bytes are there already.
    void setData(engine::Data* bytes) { data = bytes; }
    /// Somebody else has just asked for it: he will have made of it what both need.
    void leaveContent() { wantsContent = false; }

    void execute() override;
    void notify() override { delegate->onReadOperationFinished(this); }
    bool changesFiles() const override { return false; }

    const URI& getFile() const { return file; }
    const URI& getAsked() const { return asked; }
    bool isRetina() const { return retina; }
    /// Null when it couldn't be read.
    engine::Data* getData() const { return data.get(); }

private:
    const URI file, asked;
    ReadOperationDelegate* const delegate;
    const bool retina;
    bool wantsContent = true;
    engine::intrusive_ptr<engine::Data> data;
};

/// Stores a download.
class WriteOperation : public Operation {
public:
    WriteOperation(const Engine::Resources::FileCache::Record& record, engine::Data* data,
                   WriteOperationDelegate* delegate)
        : record(record), data(data), delegate(delegate) {}

    void execute() override;
    void notify() override { delegate->onWriteOperationFinished(this); }

    const Engine::Resources::FileCache::Record& getRecord() const { return record; }
    engine::Data* getData() const { return data.get(); }
    bool isSuccess() const { return success; }

private:
    const Engine::Resources::FileCache::Record record;
    const engine::intrusive_ptr<engine::Data> data;
    WriteOperationDelegate* const delegate;
    bool success = false;
};

/// Deletes a stored copy, after everything that was to be done with it before.
class DeleteOperation : public Operation {
public:
    explicit DeleteOperation(const std::string& localCopyName) : localCopyName(localCopyName) {}

    void execute() override;
    void notify() override {}

private:
    const std::string localCopyName;
};

/// A download. The network executor runs it.
class NetworkOperation : public Operation {
public:
    NetworkOperation(const URI& address, NetworkOperationDelegate* delegate)
        : address(address), delegate(delegate) {}

    void execute() override {}
    void notify() override { delegate->onNetworkOperationFinished(this); }

    const URI& uri() const { return address; }
    /// Null when it failed.
    engine::Data* data() const { return content.get(); }
    void setData(engine::Data* data) { content = data; }

private:
    const URI address;
    NetworkOperationDelegate* const delegate;
    engine::intrusive_ptr<engine::Data> content;
};
