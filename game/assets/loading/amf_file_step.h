#pragma once

#include "game/assets/loading/load_item.h"

namespace core {
class Amf;
}

/// A step that brings one AMF file, without which the login can't go on. A damaged copy is replaced.
class AmfFileStep : public LoadItemInterface {
public:
    explicit AmfFileStep(const std::string& caption) : LoadItemInterface(caption, false) {}

    void onFileReceived(const std::string& name, engine::Data* data, bool retina) override;
    bool hasFailed() const override { return !accepted; }

    /// What the session's configuration calls the file of a table.
    static std::string getAmfFileName(const std::string& table);

protected:
    virtual void accept(const core::Amf& value) = 0;

private:
    bool accepted = false;
    bool isReadAgain = false;
};
