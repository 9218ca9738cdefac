#pragma once

#include "engine/containers.h"
#include "game/assets/loading/load_item.h"

/// Loads atlases and registers their frames, so that sprites can be made by name.
class AtlasPreloaderBase : public LoadItemInterface {
public:
    explicit AtlasPreloaderBase(const std::string& caption) : LoadItemInterface(caption, false) {}

    void onFileReceived(const std::string& name, engine::Data* data, bool retina) override;
    void finishLoad() override;

protected:
    /// name: "static/data/atlas_gui"
    void addAtlas(const std::string& name);

private:
    engine::Dictionary plists;  // by file name
};

class GuiAtlasPreloader : public AtlasPreloaderBase {
public:
    GuiAtlasPreloader() : AtlasPreloaderBase("GUI Atlases") {}
    void initLoad() override;
};

class LoginAtlasPreloader : public AtlasPreloaderBase {
public:
    LoginAtlasPreloader() : AtlasPreloaderBase("Login Atlases") {}
    void initLoad() override;
};

/// Pictures with text.
class LocaleAtlasPreloader : public AtlasPreloaderBase {
public:
    explicit LocaleAtlasPreloader(const std::string& language);
    void initLoad() override;

private:
    const std::string language;
};
