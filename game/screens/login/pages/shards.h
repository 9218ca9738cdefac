#pragma once

#include <string>

#include "game/gui/kit/button.h"
#include "game/screens/login/page_base.h"

namespace Vesko::Shard {
struct Description;
}

namespace Modules::Login::Page::Shards {

/// A server, with the languages that are spoken there.
class ItemFrame : public Gui::ThinButton {
public:
    ItemFrame(const Vesko::Shard::Description& server, int width, const boost::function<void()>& onClick);
    const std::string& getShardCode() const { return code; }

private:
    std::string code;
};

/// Where a new hero will live.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    /// Lists the servers; the hero's present one is chosen.
    void updateWidgets();

private:
    void selectShard(const std::string& code);
    void okButtonAction();

    GUIFrame* items = nullptr;
    ItemFrame* chosen = nullptr;
};

}  // namespace Modules::Login::Page::Shards
