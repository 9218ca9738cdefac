#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/sprite.h"

/// A picture that is fetched when it isn't loaded yet, from the package or the server.
class GUILazySprite : public GUISprite, public EventListener {
public:
    /// retina: the file itself has two pixels in a point.
    static GUILazySprite* lazySprite(const std::string& path, bool retina = false);
    GUILazySprite() = default;
    explicit GUILazySprite(const std::string& path, bool retina = false);

    /// Until the file is here, and if it never comes, nothing is shown.
    void loadImage(const std::string& path, bool retina = false);
    const std::string& getPath() const { return path; }
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    std::string path;
    bool isRetinaFile = false;
};
