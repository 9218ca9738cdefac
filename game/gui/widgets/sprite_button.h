#pragma once

#include <utility>

#include "game/gui/widgets/lazy_sprite.h"

/// A picture to press: it clicks, and darkens under the finger.
class GUISpriteButton : public GUILazySprite {
public:
    template <class... Arguments>
    static GUISpriteButton* buttonWithName(Arguments&&... arguments) {
        return createStill<GUISpriteButton>(std::forward<Arguments>(arguments)...);
    }
    explicit GUISpriteButton(const std::string& path, bool retina = false);

    void setIsTouched(bool touched) override;
    void setIsEnabled(bool enabled) override;
    /// Half as bright while it is disabled.
    void setIsColored(bool value);
    bool getIsColored() const { return colored; }

protected:
    void updateColorAndOpacity() override;

private:
    bool colored = false;
};
