#pragma once

#include "game/gui/widgets/frame.h"

/// What holds its content only while it belongs to a list: the list tells when.
class IGUILoadable {
public:
    virtual void onUpdate() {}
    virtual void onLoad() {}
    virtual void onUnload() {}

protected:
    ~IGUILoadable() = default;
};

class GUILoadableFrame : public GUIFrame, public IGUILoadable {};
