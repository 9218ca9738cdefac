#pragma once

#include "game/assets/resources/file_request.h"
#include "game/gui/widgets/sprite.h"

/// A picture that is fetched when it isn't loaded yet, from the package or the server.
class GUILazySprite : public GUISprite {
public:
    /// retina: the file itself has two pixels in a point.
    static GUILazySprite* lazySprite(const std::string& path, bool retina = false);
    GUILazySprite() = default;
    explicit GUILazySprite(const std::string& path, bool retina = false);

    /// Until the file is here, and if it never comes, nothing is shown.
    void loadImage(const std::string& path, bool retina = false);
    const std::string& getPath() const { return path; }

private:
    FileRequest file;
    std::string path;
    bool isRetinaFile = false;
};
